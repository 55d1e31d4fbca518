/** Does nothing: the sandbox's pages set no cookies. */
export const forgetWebCookies = () => {}
