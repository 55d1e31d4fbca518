/** The sandbox's pages know nobody by a cookie. */
export const forgetWebCookies = () => {}
