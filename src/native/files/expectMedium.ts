import { files } from './files'

/**
 * Rejects if a downloaded file is a web page: servers and public Wi-Fi may send an error or sign-in page with the
 * status 200 instead of a picture or video.
 */
export async function expectMedium(path: string): Promise<void> {
  const [first] = await files.read(path, 1)
  if (first === '<'.charCodeAt(0)) throw new Error('The download is a web page')
}
