import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import { ActivityIndicator, useWindowDimensions, View } from 'react-native'
import { Text } from '../components/basic/Text'
import { DebounceButton } from '../components/buttons/DebounceButton'
import { Cropping, type CropShape } from '../components/cropper/Cropping'
import { CropView } from '../components/cropper/CropView'
import { appEvents } from '../core/AppEvents'
import { t } from '../i18n/KeyedI18n'
import { responsiveStyles, W } from '../look/LayoutScale'
import { Palette } from '../look/Palette'
import type { Rectangle } from '../native/pictures/cutPicture'
import type { PictureFile } from '../native/pictures/jpegCopy'
import { safeArea } from '../native/safeArea'
import { BaseModal } from '../navigation/BaseModal'
import { modalPush } from './modalPush'
import { useNavigationModal } from './useNavigationModal'

export interface CropRequest {
  picture: PictureFile
  shape: CropShape
  /** Tells the user what to crop to. */
  tip?: string
  /** Defaults to "Complete"; set it if another step follows. */
  confirmText?: string
  /** Runs before the dialog closes. If it returns another request, the dialog stays open for that one. */
  work?(crop: Rectangle): Promise<CropRequest | undefined>
}

interface PictureCropModalProps extends CropRequest {
  onDone(crop?: Rectangle): void
  /** Called after the dialog has closed because `work` rejected. */
  onFailed?(error: unknown): void
  /** Set by the navigator. */
  componentId?: string
}

/** Lets the user crop a picture, over the current screen. */
export function PictureCropModal({ onDone, onFailed, componentId, ...first }: PictureCropModalProps) {
  const [request, setRequest] = useState<CropRequest>(first)
  const [isBusy, setBusy] = useState(false)
  const { picture, shape, tip, confirmText, work } = request
  const { width, height } = useWindowDimensions()
  const { modal, close } = useNavigationModal(componentId)
  const insets = safeArea.getInsets()
  // biome-ignore lint/correctness/useExhaustiveDependencies: a turned phone begins anew, and so does the next picture
  const cropping = useMemo(() => {
    const top = insets.top + W(tip ? 200 : 40)
    return new Cropping(picture, shape, {
      x: insets.left + W(42),
      y: top,
      width: width - insets.left - insets.right - W(84),
      height: height - top - insets.bottom - W(150),
    })
  }, [width, height, request])
  const cancel = () => close(() => onDone())
  // Signing out opens the login, which the dialog would cover.
  const leave = useEffectEvent(cancel)
  useEffect(() => appEvents.on('logout_success', () => leave()), [])
  const confirm = async () => {
    const { crop } = cropping
    setBusy(work !== undefined)
    try {
      const next = await work?.(crop)
      if (!next) return close(() => onDone(crop))
      setRequest(next)
      setBusy(false)
    } catch (error) {
      close(() => onFailed?.(error))
    }
  }
  return (
    <BaseModal ref={modal} backdropColor={Palette.dark} onBackPress={isBusy ? undefined : cancel}>
      <View testID="PictureCropModal" style={styles.screen}>
        <CropView
          key={`${width}:${height}:${picture.path}`}
          cropping={cropping}
          picture={picture}
          shape={shape}
          accessibilityLabel={t('roleCreate.image_upload.card_title')}
        />
        {!!tip && (
          <View style={[styles.tip, { paddingTop: insets.top + W(32) }]}>
            <Text style={styles.tipText}>{tip}</Text>
          </View>
        )}
        <View style={[styles.bar, { bottom: insets.bottom + W(20) }]}>
          <DebounceButton
            testID="crop-cancel"
            activeOpacity={0.7}
            disabled={isBusy}
            style={styles.button}
            onPress={cancel}
          >
            <Text style={styles.title}>{t('common.title.cancel')}</Text>
          </DebounceButton>
          <DebounceButton
            testID="crop-confirm"
            activeOpacity={0.7}
            disabled={isBusy}
            style={styles.button}
            onPress={() => void confirm()}
          >
            {isBusy ? (
              <ActivityIndicator color={Palette.text} />
            ) : (
              <Text style={[styles.title, styles.confirm]}>{confirmText ?? t('common.text.complete')}</Text>
            )}
          </DebounceButton>
        </View>
      </View>
    </BaseModal>
  )
}

const push = modalPush<PictureCropModalProps>('PictureCropModal')

/** Resolves with the crop in pixels of the picture, or with undefined if the user cancelled. */
export const chooseCrop = (request: CropRequest): Promise<Rectangle | undefined> =>
  new Promise((resolve, reject) => {
    push({ ...request, onDone: resolve, onFailed: reject }).catch(reject)
  })

const styles = responsiveStyles(() => ({
  screen: { flex: 1, backgroundColor: Palette.dark },
  /** Hides the picture, whose edge would run through the text. */
  tip: {
    position: 'absolute',
    width: '100%',
    paddingHorizontal: W(42),
    paddingBottom: W(16),
    backgroundColor: Palette.dark,
    pointerEvents: 'none',
  },
  tipText: { fontSize: W(26), lineHeight: W(38), textAlign: 'center', color: Palette.textSoft },
  bar: {
    position: 'absolute',
    left: W(42),
    right: W(42),
    flexDirection: 'row',
    justifyContent: 'space-between',
  },
  button: { minWidth: W(140), minHeight: W(90), justifyContent: 'center' },
  title: { fontSize: W(30), color: Palette.text },
  confirm: { fontWeight: '600', textAlign: 'right' },
}))
