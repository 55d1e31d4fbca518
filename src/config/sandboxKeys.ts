/**
 * The keys of requests without a deployment's own settings. They protect nothing: the sandbox on the developer's
 * machine takes the same ones from here.
 */
export const sandboxKeys = {
  signingKeys: { debug: 'sandboxdebugkey0', release: 'SandboxRelease00' },
  socketBearer: 'paper-moon',
  cipherKeys: { test: '5a'.repeat(32), production: 'a5'.repeat(32) },
  /** Stands before a user's id in the name that Google Play knows them by. */
  playAccountPrefix: 'sandbox-play',
}
