/**
 * Keys for requests, if no deployment has set its own. They protect nothing: the sandbox on the developer's machine
 * uses the same ones.
 */
export const sandboxKeys = {
  signingKeys: { debug: 'sandboxdebugkey0', release: 'SandboxRelease00' },
  socketBearer: 'paper-moon',
  cipherKeys: { test: '5a'.repeat(32), production: 'a5'.repeat(32) },
  /** Precedes a user's id in the account name for Google Play. */
  playAccountPrefix: 'sandbox-play',
}
