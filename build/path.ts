import { fileURLToPath } from 'node:url'

/** The place of a file or folder of the project. */
export const path = (relative: string) => fileURLToPath(new URL(`../${relative}`, import.meta.url))
