import { useEffect, useState } from 'react'
import { View } from 'react-native'
import { EventTracker } from '../analytics/EventTracker'
import { DialogButton, DialogButtons, DialogMessage } from '../components/dialogs/DialogParts'
import { ModalCard } from '../components/dialogs/ModalCard'
import { appEvents } from '../core/AppEvents'
import { background } from '../core/background'
import { type TextKey, t } from '../i18n/KeyedI18n'
import { responsiveStyles, W } from '../look/LayoutScale'
import { Palette } from '../look/Palette'
import { scriptUpdates } from '../native/host/scriptUpdates'
import { Router } from '../navigation/Router'
import { AppRestart } from '../services/AppRestart'
import { toast } from '../services/Toast'
import { updateChannel } from '../services/updates/UpdateChannel'
import { updateSync } from '../services/updates/UpdateSync'
import { useNavigationModal } from './useNavigationModal'

interface ScriptUpdateModalProps {
  /** The new script is installed and needs only a restart. */
  isInstalled: boolean
  /** Set by the navigator. */
  componentId?: string
}

/** Offers a newer script: the user updates now, or gets it at the next start. */
export function ScriptUpdateModal({ isInstalled: wasInstalled, componentId }: ScriptUpdateModalProps) {
  const { modal, close } = useNavigationModal(componentId)
  const [isInstalled, setInstalled] = useState(wasInstalled)
  const [progress, setProgress] = useState<number>()
  /** Text that explains why the update failed. */
  const [obstacle, setObstacle] = useState<TextKey>()
  useEffect(
    () =>
      appEvents.on(
        'OriginCodePushSyncStatusChanged',
        ({ status }) => status === 'installed' && setInstalled(true),
      ),
    [],
  )

  const load = async () => {
    setProgress(0)
    const status = await updateChannel.sync({ isAsked: true, onProgress: setProgress })
    if (status === 'installed') {
      scriptUpdates.clearRetryCounter()
      return AppRestart.begin()
    }
    // The update was withdrawn after the dialog had opened.
    if (status === 'upToDate') return close(() => toast('当前为最新版本'))
    setProgress(undefined)
    setObstacle(`codepushUpgradeModal.text.${status === 'refused' ? 'not_ours' : 'not_loaded'}`)
  }
  const update = () => {
    const isLoading = updateSync.status === 'downloading'
    EventTracker.clickAd('click_update', {
      type: isInstalled ? 'restart' : isLoading ? 'downloading' : 'sync',
    })
    if (isInstalled) background(AppRestart.begin(), 'start the newer script')
    else if (isLoading) toast(t('codepushUpgradeModal.toast.version_package_downloading_please_wait'))
    else background(load(), 'update the script')
  }

  const isLoading = progress !== undefined
  const isOffer = !isLoading && !obstacle
  return (
    <ModalCard
      ref={modal}
      testID="ScriptUpdateModal"
      width={540}
      backdropColor={Palette.backdrop}
      title={t(
        isOffer
          ? 'codepushUpgradeModal.title.new_version_found'
          : 'codepushUpgradeModal.title.version_update',
      )}
      onBackPress={isLoading ? undefined : () => close()}
    >
      <DialogMessage
        style={styles.message}
        text={t(
          isLoading
            ? 'codepushUpgradeModal.toast.version_package_downloading_please_wait'
            : (obstacle ?? 'codepushUpgradeModal.text.please_update'),
        )}
      />
      {obstacle && (
        <DialogButtons>
          <DialogButton title={t('common.btn.ok')} onPress={() => close()} />
        </DialogButtons>
      )}
      {isLoading && (
        <View
          role="progressbar"
          accessibilityLabel={t('codepushUpgradeModal.title.version_update')}
          aria-valuemin={0}
          aria-valuemax={100}
          aria-valuenow={Math.round(100 * progress)}
          style={styles.track}
        >
          <View style={[styles.bar, { width: `${100 * progress}%` }]} />
        </View>
      )}
      {isOffer && (
        <DialogButtons>
          <DialogButton kind="cancel" title={t('common.title.cancel')} onPress={() => close()} />
          <DialogButton title={t('codepushUpgradeModal.btn.update')} onPress={update} />
        </DialogButtons>
      )}
    </ModalCard>
  )
}

/** A fixed id: a second offer replaces the first. */
const NAME = 'CodePushUpgradeModal'
ScriptUpdateModal.push = (props: ScriptUpdateModalProps) =>
  Router.runCommonModalAction(NAME, NAME, { ...props })

const TRACK = '#EEEEEE'

const styles = responsiveStyles(() => ({
  message: { marginTop: W(30) },
  track: {
    width: W(420),
    height: W(10),
    marginTop: W(40),
    marginBottom: W(40),
    borderRadius: W(5),
    overflow: 'hidden',
    backgroundColor: TRACK,
  },
  bar: { height: '100%', backgroundColor: Palette.accent },
}))
