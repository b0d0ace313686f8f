/** In a file of its own because the server reads it too. */
export const emailValidation = (email: string) => /^[\w.!#$%&'*+/=?^`{|}~-]+@[A-Za-z\d-]+(\.[A-Za-z\d-]+)*$/.test(email)
