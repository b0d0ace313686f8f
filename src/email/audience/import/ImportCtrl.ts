import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { labelled } from '@/ui/format/texts'
import { importContacts } from '../../ECommunicationData'
import type { ContactJobStatus } from '../../records'
import { acknowledgeJob, useContactJob } from '../useContactJob'
import * as csv from './csv'

export const csvFileSizeLimitInMB = 2

/** How many rows are looked through before the page gets its turn. */
const SLICE = 500

interface CsvFile {
  file: File
  headers: string[]
  /** The headers are the first one. */
  lines: string[]
  /** How many contacts there are: lines may be empty. */
  many: number
}

const isCsv = ({ name, type }: File) => /csv$/i.test(type) || /.\.csv$/i.test(name)

/** Brings contacts from a file. `latest`: how it stands with the last import or synchronisation. */
export function ImportCtrl(latest: ContactJobStatus) {
  const texts = computed(() => langDoc.eCommunication.contact.importModal)
  const { follow } = useContactJob()

  const job = shallowRef(latest)
  const chosen = shallowRef<CsvFile>()
  const mapping = ref(csv.mapHeaders([]))
  const problem = ref('')
  /** What is wrong with the rows of the file, a line for each. */
  const faults = shallowRef<string[]>([])
  /** How much of the file has been looked through, from 0 to 1; nothing once the service has it. */
  const checked = ref<number>()
  /** There may be new contacts. */
  const hasImported = ref(latest.pending)

  /** What the service couldn't take, beside what is known already. */
  const failures = computed(() => {
    const known = new Set(faults.value)
    const lines = job.value.status?.failList.map(({ lineIndex, feedback }) => rowText(lineIndex, feedback)) ?? []
    return lines.filter(line => !known.has(line))
  })
  const rowText = (line: number, words: string) => labelled(`${texts.value.row} ${line}`, words)

  const hasNews = computed(() => {
    const { notified, status } = job.value
    return (
      !notified && !!status && [status.successList, status.failList, status.existingList].some(({ length }) => length)
    )
  })
  const step = computed(() => {
    if (checked.value !== undefined || job.value.pending) return 'processing'
    if (hasNews.value) return 'result'
    return chosen.value ? 'mapping' : 'upload'
  })

  function acknowledge() {
    job.value = { ...job.value, notified: true }
    return acknowledgeJob()
  }

  async function followJob() {
    const { processed } = await follow(status => (job.value = status))
    if (!processed) problem.value = langDoc.eCommunication.contact.syncModal.jobFailed
    if (!hasNews.value) void acknowledge()
  }
  if (latest.pending) void followJob()
  else if (!latest.notified && !hasNews.value) void acknowledge()

  function problemOf(file: File): string {
    if (!isCsv(file)) return texts.value.csvType
    const isTooLarge = file.size > csvFileSizeLimitInMB * 1024 * 1024
    return isTooLarge ? fillText(texts.value.invalidCsvSize, { '#num#': csvFileSizeLimitInMB }) : ''
  }

  async function fileUploaded(given: File) {
    problem.value = problemOf(given)
    if (problem.value) return
    const text = await csv.toUsualForm(given)
    const file = new File([text], given.name, { type: given.type })
    const lines = csv.linesOf(text)
    const headers = csv.cellsOf(lines[0]!)
    const many = lines.slice(1).filter(line => /[^\s,"]/.test(line)).length
    if (!many) problem.value = texts.value.noCsvData
    else if (!csv.hasAddresses(headers)) problem.value = `${texts.value.missingHeader} ${texts.value.addressColumn}`
    if (problem.value) return
    chosen.value = { file, headers, lines, many }
    mapping.value = csv.mapHeaders(headers)
    faults.value = []
  }

  let isGivenUp = false
  onScopeDispose(() => (isGivenUp = true), true)

  /** Looks through the file, however long it is, while the page stays alive. */
  async function checkRows({ lines }: CsvFile) {
    const found = { accepted: 0, hasOwnAddress: false, faults: [] as string[] }
    for (let place = 1; place < lines.length; place++) {
      if (place % SLICE === 1) {
        checked.value = place / lines.length
        await new Promise(resolve => setTimeout(resolve))
      }
      const row = csv.readRow(lines[place]!, mapping.value)
      if (csv.isBlank(row)) continue
      const wrong = csv.faultsOf(row)
      if (wrong.length) found.faults.push(rowText(place + 1, wrong.map(fault => texts.value[fault]).join(', ')))
      else found.accepted++
      if (!wrong.length && row.email === user.settings.profile?.email) found.hasOwnAddress = true
    }
    return found
  }

  async function send({ file }: CsvFile) {
    const places = Object.entries(mapping.value).map(([column, place]) => [column, String(place)])
    hasImported.value = true
    const answer = await importContacts(file, Object.fromEntries(places))
    if (answer?.success) {
      job.value = { success: true, pending: true, notified: false, processed: false }
      void followJob()
    } else if (answer) problem.value = langDoc.eCommunication.contact.syncModal.jobFailed
  }

  const processImport = notTwice(async () => {
    problem.value = ''
    const { accepted, hasOwnAddress, faults: found } = await checkRows(chosen.value!)
    if (isGivenUp) return
    faults.value = found
    if (hasOwnAddress) {
      problem.value = texts.value.cannotAddSystemEmailToCSV
      chosen.value = undefined
    } else if (accepted) await send(chosen.value!)
    else if (!found.length) problem.value = texts.value.noCsvData
    checked.value = undefined
  })

  return {
    step,
    problem,
    job,
    chosen,
    mapping,
    checked,
    faults,
    failures,
    hasImported,
    fileUploaded,
    processImport,
    acknowledge,
  }
}
