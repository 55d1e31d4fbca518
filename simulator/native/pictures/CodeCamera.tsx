import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { View } from 'react-native'
import { Scope } from '../../../src/core/Scope'
import type { CodeCameraProps } from '../../../src/native/pictures/CodeCamera'
import { asAddress, cameraView } from '../../badge/drawing'
import { surroundings } from '../../badge/Surroundings'
import { isRealPhone } from '../../phone/address'

const LOOK_EVERY = 250
const FILL = { position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' } as const

/**
 * The library's code only fits the program of the version that its own package.json names, so ours names exactly that.
 * A constant: a new object each time would make the library compile the module again.
 */
const READER = {
  locateFile: () => {
    const program = require('zxing-wasm/reader/zxing_reader.wasm')
    return program.uri ?? program
  },
}

async function openReader() {
  const { BarcodeDetector, prepareZXingModule } = await import('barcode-detector/ponyfill')
  prepareZXingModule({ overrides: READER })
  return new BarcodeDetector({ formats: ['qr_code', 'code_128'] })
}

/**
 * On a computer the camera shows the codes that the user holds in front of it, on a real phone it is the phone's own.
 */
export function CodeCamera({ style, ...events }: CodeCameraProps) {
  const image = useRef<HTMLImageElement>(null)
  const video = useRef<HTMLVideoElement>(null)
  const isNew = useRef(true)
  const [codes, hold] = useState(surroundings.heldCodes)
  const now = useEffectEvent(() => events)

  useEffect(() => {
    const scope = new Scope()
    scope.own(surroundings.events.on('held', hold))
    surroundings.events.emit('camera', true)
    scope.own(() => surroundings.events.emit('camera', false))
    const look = async () => {
      const reader = await openReader()
      const source = (video.current ?? image.current)!
      if (source instanceof HTMLVideoElement) {
        const stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } })
        for (const track of stream.getTracks()) scope.own(() => track.stop())
        source.srcObject = stream
        await source.play()
      }
      let found: string[] = []
      while (!scope.isEnded) {
        // The drawn picture needs to be read only once, a video again and again.
        if (isRealPhone || isNew.current) {
          isNew.current = false
          const seen = await reader.detect(source).catch(() => undefined)
          // Detection failed: tries again.
          if (!seen) isNew.current = true
          found = seen?.map(({ rawValue }) => rawValue) ?? []
        }
        // Phones report each code by itself.
        for (const code of found) if (!scope.isEnded) now().onRead(code)
        await scope.pause(LOOK_EVERY)
      }
    }
    look().catch(() => scope.isEnded || now().onError())
    return scope.end
  }, [])

  return (
    <View style={style}>
      {isRealPhone ? (
        <video ref={video} muted playsInline style={FILL} />
      ) : (
        <img
          ref={image}
          alt=""
          src={asAddress(cameraView(codes))}
          style={FILL}
          onLoad={() => {
            isNew.current = true
          }}
        />
      )}
    </View>
  )
}
