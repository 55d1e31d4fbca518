import { useEffect, useRef, useState } from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { alpha, Palette } from '../../look/Palette'
import { BaseModal, type BaseModalHandle } from '../../navigation/BaseModal'
import type { ScreenName } from '../../navigation/Screens'
import type { ChatPhoto } from '../../services/chat/ChatPhotoService'
import { RemoteImage } from '../basic/RemoteImage'
import { Text } from '../basic/Text'
import { Backdrop } from '../buttons/Backdrop'
import { CloseButton } from '../buttons/CloseButton'
import { DebounceButton } from '../buttons/DebounceButton'
import { MainButton } from '../buttons/MainButton'
import { ScreenAlertView } from '../dialogs/ScreenAlert'
import { LockedPhoto } from './LockedPhoto'
import { PhotoSaving } from './PhotoSaving'
import { PhotoUnlocking } from './PhotoUnlocking'
import { PhotoZoom } from './PhotoZoom'
import { SavePhotoButton } from './SavePhotoButton'

interface ChatPhotoUnlockModalProps {
  /** The owner passes the same photo again, with its `hdUrl`, once it is unlocked. */
  photo: ChatPhoto | null
  screen: ScreenName
  onUnlocked(photoId: ChatPhoto['photoId'], hdUrl: string): void
  onClose(): void
}

/** A paid photo: blurred with its price until it is unlocked, then clear, with zoom and a save button. */
export const ChatPhotoUnlockModal = ({ photo, ...owner }: ChatPhotoUnlockModalProps) =>
  photo && <Photo key={photo.photoId} photo={photo} {...owner} />

const CLEARS = 320

const Photo = observer(function Photo({
  photo,
  screen,
  onUnlocked,
  onClose,
}: ChatPhotoUnlockModalProps & { photo: ChatPhoto }) {
  const modal = useRef<BaseModalHandle>(null)
  const owner = useRef({ onUnlocked, onClose })
  owner.current = { onUnlocked, onClose }
  const [unlocking] = useState(
    () =>
      new PhotoUnlocking({
        screen,
        onUnlocked: (photoId, hdUrl) => owner.current.onUnlocked(photoId, hdUrl),
        onClose: () => owner.current.onClose(),
      }),
  )
  const [saving] = useState(() => new PhotoSaving())
  useEffect(
    () => () => {
      unlocking.end()
      saving.end()
    },
    [unlocking, saving],
  )
  const [isZoomed, setZoomed] = useState(false)
  const isClear = photo.unlocked && photo.hdUrl !== ''
  /** The blurred picture stays until the clear one has loaded: the card would be empty meanwhile. */
  const [isSeen, setSeen] = useState(isClear)
  const seen = () => setSeen(true)
  const save = () => background(saving.save(photo.hdUrl), 'save a photo')
  const close = () => modal.current?.hide(onClose)
  return (
    <>
      <BaseModal ref={modal} backdropColor={alpha(Palette.night, 0.82)} onBackPress={close}>
        <Backdrop testID="photo-backdrop" accessibilityLabel={FitStr('关闭')} onPress={close} />
        <View style={styles.screen}>
          <View role="dialog" testID="ChatPhotoUnlockModal" style={styles.card}>
            {isClear && (
              <DebounceButton
                testID="photo-clear"
                accessibilityLabel={t('chatHistory.btn.preview_image')}
                style={StyleSheet.absoluteFill}
                onPress={() => setZoomed(true)}
              >
                <RemoteImage
                  source={{ uri: photo.hdUrl }}
                  style={styles.picture}
                  onLoad={seen}
                  onError={seen}
                />
              </DebounceButton>
            )}
            <Veil isLifted={isSeen}>
              <LockedPhoto photo={unlocking.offer ?? photo} />
              <View style={styles.button}>
                <MainButton
                  testID="photo-unlock"
                  title={FitStr('立即解锁查看')}
                  isBusy={unlocking.isBusy || isClear}
                  onPress={() => background(unlocking.unlock(photo), 'unlock a photo')}
                />
              </View>
              <Text style={styles.hint}>{FitStr('随后仍可在聊天记录中找回')}</Text>
            </Veil>
            <CloseButton
              testID="photo-close"
              hitSlop={16}
              style={styles.close}
              crossStyle={styles.cross}
              onPress={close}
            />
            {isClear && <SavePhotoButton style={styles.save} onPress={save} />}
          </View>
        </View>
      </BaseModal>
      {isZoomed && <PhotoZoom uri={photo.hdUrl} onSave={save} onClose={() => setZoomed(false)} />}
      <ScreenAlertView alert={unlocking.alert} />
    </>
  )
})

/** Covers the clear picture and fades out once that is there. */
function Veil({ isLifted, children }: { isLifted: boolean; children: React.ReactNode }) {
  const [opacity] = useState(() => new Animated.Value(isLifted ? 0 : 1))
  const [isThere, setThere] = useState(!isLifted)
  useEffect(() => {
    if (!isLifted) return
    const clearing = Animated.timing(opacity, { toValue: 0, duration: CLEARS, useNativeDriver: true })
    clearing.start(({ finished }) => finished && setThere(false))
    return () => clearing.stop()
  }, [isLifted, opacity])
  if (!isThere) return null
  return (
    <Animated.View style={[styles.veil, { opacity, pointerEvents: isLifted ? 'none' : 'auto' }]}>
      {children}
    </Animated.View>
  )
}

const styles = responsiveStyles(() => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none' },
  card: {
    width: W(640),
    height: W(640),
    borderRadius: W(44),
    overflow: 'hidden',
    backgroundColor: Palette.well,
  },
  picture: { width: '100%', height: '100%' },
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Palette.well,
  },
  button: { marginTop: W(48), width: W(420) },
  hint: {
    marginTop: W(16),
    paddingHorizontal: W(16),
    borderRadius: W(20),
    fontSize: W(22),
    lineHeight: W(36),
    color: Palette.text,
    backgroundColor: alpha(Palette.night, 0.5),
    overflow: 'hidden',
  },
  close: {
    position: 'absolute',
    top: W(20),
    right: W(20),
    width: W(60),
    height: W(60),
    borderRadius: W(30),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: alpha(Palette.night, 0.5),
  },
  cross: { width: W(32), height: W(32), tintColor: Palette.text },
  save: { position: 'absolute', right: W(20), bottom: W(20) },
}))
