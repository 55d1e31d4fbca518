import { ed25519 } from '@noble/curves/ed25519.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { hexToBytes, utf8ToBytes } from '@noble/hashes/utils.js'
import { background } from '../../../src/core/background'
import { parseJson } from '../../../src/core/parseJson'
import type { ScriptUpdates } from '../../../src/native/host/scriptUpdates'
import { phoneStorage } from '../files/storage'
import { hostBuild, UPDATE_SERVER } from './hostBuild'

/** The phone's page reads this entry at every start. */
const KEY = 'installed script'
/** Verifies the signature of update packages. */
const PUBLIC_KEY = 'ea4a6c63e29c520abef5507b132ec5f9954776aebebe7b92421eea691446d22c'

interface Installed {
  packageHash: string
  /** Addresses of the scripts that the app shipped with: another build ignores the update. */
  base: string
  scripts: { src: string; integrity: string }[]
  state: 'new' | 'tried' | 'good' | 'failed'
}

const installed = async () => parseJson(await phoneStorage.getItem(KEY)) as Installed | undefined
const keep = (script: Installed) => phoneStorage.setItem(KEY, JSON.stringify(script))

async function ask(url: string) {
  const reply = await fetch(url.replace(UPDATE_SERVER, `${hostBuild.serverOrigin}/codePush`))
  if (!reply.ok) throw new Error(`The update service answers ${reply.status}`)
  return reply
}

const isSigned = async ({ src, integrity }: Installed['scripts'][number]) => {
  const digest = sha256(new Uint8Array(await (await ask(src)).arrayBuffer()))
  return integrity === `sha256-${btoa(String.fromCharCode(...digest))}`
}

/**
 * The host's update client. Installs only packages with a valid signature; the browser checks the hash of each script.
 */
export const scriptUpdates: ScriptUpdates = {
  getNativeConfiguration: async () => ({
    deploymentKey: String(hostBuild.market.codePushDeploymentKey),
    serverUrl: UPDATE_SERVER,
  }),
  async askOrigin({ originUrl, userId, deploymentKey }) {
    const reply = await ask(`${originUrl}?userId=${userId}&key=${encodeURIComponent(deploymentKey ?? '')}`)
    return reply.json()
  },
  async queryUpdate({ serverUrl }) {
    const update = await (await ask(`${serverUrl}/newest`)).json()
    const known = await installed()
    // A failed update is offered again: the app itself has to skip it.
    return known?.state !== 'failed' && update?.packageHash === known?.packageHash ? null : update
  },
  async install({ packageHash, downloadUrl }, onProgress) {
    const { manifest, signature } = await (await ask(downloadUrl)).json()
    onProgress(1, 2)
    const digest = sha256(utf8ToBytes(manifest))
    const isOurs = ed25519.verify(hexToBytes(signature), digest, hexToBytes(PUBLIC_KEY))
    const script: Installed = { ...JSON.parse(manifest), packageHash, state: 'new' }
    if (!isOurs || (await Promise.all(script.scripts.map(isSigned))).includes(false))
      throw Object.assign(new Error('The package is not ours'), { code: 'NOT_OURS' })
    await keep(script)
    onProgress(2, 2)
  },
  async notifyReady() {
    const known = await installed()
    if (known?.state === 'failed') return { status: 'failed', packageHash: known.packageHash }
    if (known?.state !== 'tried') return
    await keep({ ...known, state: 'good' })
    return { status: 'installed', packageHash: known.packageHash }
  },
  clearRetryCounter() {},
  clearUpdates: () => background(phoneStorage.removeItem(KEY), 'forgetting the newer script'),
}
