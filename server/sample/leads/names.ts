/**
 * Derives names, companies and jobs from a number by walking through fixed lists, so no state is
 * kept and equal numbers give equal results. The lists are cut from text with bars between the
 * entries, which lets an entry contain spaces. Numbers must be whole and not negative, as a
 * negative remainder finds no entry.
 */
export const split = (names: string) => names.split('|').map(name => name.trim())

const firstNames =
  split(`Helena | Marcus | Ruth | Tomas | Adaeze | Viktor | Lucía | Graham | Noor | Pierre | Wen | Ailsa
  | Dmitri | Beatriz | Colm | Farah | Gustav | Ivy | Joel | Katya | Leon | Mireille | Nils | Odette | Pavel | Quinn
  | Rania | Stellan | Tessa | Ugo | Vera | Yusuf`)
const lastNames = split(`Brandvold | K. Ashdown | Castell | Duarte | Ekström | Fairlie | Gerrard | Holloway | Ibarra
  | Jessop | Kowalczyk | Lachance | J. Merriweather | Nakagawa | Oyelaran | Petrossian | Quigley | Rasmussen | Sandoval
  | Thibault | Underhill | Vasquez | Winterbourne | Xanthos | Yardley | Zeller | Abernathy | Boucher | Croft | M. Daly
  | Eriksen | Fontaine`)

/** Repeats only after more than a thousand names. */
export function nameOf(n: number) {
  // Shifts the last names by one after each pass through the 32 first names. Numbers 1 and 33
  // share a first name, but take the last names 7 and 8; without the shift both would get 7.
  const round = Math.floor(n / firstNames.length)
  return `${firstNames[n % firstNames.length]} ${lastNames[(n * 7 + round) % lastNames.length]}`
}

const companies = split(`Tarnwick Foods | Ollerby & Sons | Quillmere Labs | Vantry Marine | Brindle Optics
  | Corvane Logistics | Hesperly Hotels | Marrowfield Dairy | Northquay Timber | Pellam Instruments | Rookhurst Paper
  | Saltmarsh Energy Co. | Tindrel Health | Umberlake Glass | Wexcombe Bikes | Yarrowby Press | Dunlarch Textiles`)
export const companyOf = (n: number) => companies[n % companies.length]!

export const jobs =
  split(`Founder | Chief financial officer | Head of operations | Partner | Managing director | Surgeon
  | Product lead | Architect | Sales director | Board member | Consultant | Head of people`)
/**
 * With 12 jobs and 17 companies, a pair of job and company returns only after 204 numbers.
 */
export const jobOf = (n: number) => jobs[n % jobs.length]!
