import { addToGallery } from './addToGallery'

const dataUrl = async (address: string): Promise<string> => {
  const picture = await (await fetch(address)).blob()
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(picture)
  })
}

/** Replaces the picture's address in a style by its data: an SVG image can't load other files. */
async function inlined(style: string): Promise<string> {
  const [, address] = style.match(/url\("(?!data:)([^"]+)"\)/) ?? []
  return address ? style.replace(address, await dataUrl(address)) : style
}

/** Copies an element with its computed styles, since the image has no access to the page's style sheets. */
async function copyOf(original: Element): Promise<Element> {
  const copy = original.cloneNode(false) as HTMLElement
  const style = getComputedStyle(original)
  const rules = Array.from(style, name => `${name}:${style.getPropertyValue(name)}`)
  copy.setAttribute('style', (await Promise.all(rules.map(inlined))).join(';'))
  if (copy instanceof HTMLImageElement && original instanceof HTMLImageElement)
    copy.src = await dataUrl(original.currentSrc)
  for (const child of original.childNodes)
    copy.append(child instanceof Element ? await copyOf(child) : child.cloneNode())
  return copy
}

/** Renders a view as a PNG and saves it to the gallery. */
export async function saveView2Image(nativeID: string): Promise<void> {
  const element = document.getElementById(nativeID)
  if (!element) throw new Error(`No view is called ${nativeID}`)
  // Without the scale at which the view is shown.
  const { offsetWidth: width, offsetHeight: height } = element
  const content = new XMLSerializer().serializeToString(await copyOf(element))
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <foreignObject width="100%" height="100%">${content}</foreignObject></svg>`
  const picture = new Image()
  picture.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(drawing)}`
  await picture.decode()
  // At least a phone's pixel density, so that QR codes stay readable.
  const density = Math.max(3, devicePixelRatio)
  const canvas = document.createElement('canvas')
  canvas.width = width * density
  canvas.height = height * density
  const context = canvas.getContext('2d')!
  context.scale(density, density)
  context.drawImage(picture, 0, 0)
  await addToGallery(canvas.toDataURL('image/png'), `${Date.now()}.png`)
}
