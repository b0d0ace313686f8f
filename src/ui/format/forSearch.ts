/** Without accents and capitals, so that "impot" finds "Impôt". */
export const forSearch = (text = '') => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase()
