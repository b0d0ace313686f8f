/** Without accents and capitals, so that "impot" finds "Impôt". The server's records may lack a name. */
export const forSearch = (text?: string | null) => (text ?? '').normalize('NFD').replace(/\p{M}/gu, '').toLowerCase()
