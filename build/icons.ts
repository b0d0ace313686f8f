/*
 * Turns imports of Lucide icons into small virtual modules that each hold one SVG path. At
 * start-up it reads the library's export list to learn which file holds which icon name, aliases
 * included. During a build, transform points the imports at virtual ids, resolveId claims these
 * ids, and load reads the icon's shapes and joins them into one path string.
 */
import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'
import { path } from './path.ts'

const library = path('node_modules/@lucide/vue/dist/esm')
const exported = readFileSync(`${library}/lucide-vue.mjs`, 'utf8').matchAll(/export \{(.*)\} from '\.\/icons\/(.*)'/g)
const fileOf = new Map(
  [...exported].flatMap(([, names, file]) =>
    names!.split(',').map(name => [name.replace('default as', '').trim(), file!] as const),
  ),
)

type Shape = Record<string, string>

/** Each shape of an icon as a part of one path. */
const asPath: Record<string, (shape: Shape) => string> = {
  // If the path begins with a relative move, it starts from here.
  path: ({ d }) => `M0 0${d}`,
  line: ({ x1, y1, x2, y2 }) => `M${x1} ${y1}L${x2} ${y2}`,
  // Two half arcs from the leftmost point, since a single arc can't end where it starts: r 10
  // gives a move of -10, then arcs of 20 and -20.
  circle: ({ cx, cy, r }) =>
    `M${cx} ${cy}m-${r} 0${[2, -2].map(way => `a${r} ${r} 0 1 0 ${way * Number(r)} 0`).join('')}`,
  rect({ x, y, width, height, rx: r = '0' }) {
    // The straight parts of the sides, without the corners: width 18, height 10 and rx 2 give 14
    // across and 6 down.
    const [across, down] = [width, height].map(length => Number(length) - 2 * Number(r))
    const corner = `a${r} ${r} 0 0 1`
    const [right, left] = [`h${across}${corner} ${r} ${r}v${down}`, `${corner}-${r} ${r}h-${across}${corner}-${r}-${r}`]
    return `M${x} ${y}m${r} 0${right}${left}v-${down}${corner} ${r}-${r}z`
  },
}

const prefix = 'virtual:icon/'
export const isIcon = (id: string) => id.startsWith(`\0${prefix}`)

/** Takes only the shapes of each icon from the library, which would draw them with more code and elements. */
export const lightIcons: Plugin = {
  name: 'light-icons',
  // An alias stays the local name: "A as B" becomes a default import of B from the file that
  // exports A. Empty names, as after a trailing comma, are dropped.
  transform: code =>
    code.includes('@lucide/vue')
      ? code.replace(/import \{([^}]*)\} from ['"]@lucide\/vue['"]/g, (_, names: string) =>
          names
            .split(',')
            .map(name => name.trim().split(' as '))
            .filter(([icon]) => icon)
            .map(([icon, name = icon]) => `import ${name} from '${prefix}${fileOf.get(icon!)}'`)
            .join(';'),
        )
      : undefined,
  resolveId: id => (id.startsWith(prefix) ? `\0${id}` : undefined),
  async load(id) {
    if (!isIcon(id)) return undefined
    // The id still has its leading null character here, hence the 1 added to the length of the
    // prefix.
    const { __iconData } = await import(`${library}/icons/${id.slice(prefix.length + 1)}`)
    const shapes = __iconData.node.map(([tag, shape]: [string, Shape]) => asPath[tag]!(shape)).join('')
    return `import { icon } from '@/ui/icon'; export default icon('${shapes}')`
  },
}
