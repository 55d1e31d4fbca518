import { ActivityIndicator, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import {
  DialogBox,
  DialogButton,
  DialogButtons,
  DialogMessage,
} from '../../../components/dialogs/DialogParts'
import { ModalCard } from '../../../components/dialogs/ModalCard'
import { useDialog } from '../../../components/dialogs/useDialog'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { MomentLevel } from './Moment'
import type { MomentRedo } from './MomentRedo'
import { priceLines } from './redoPrice'

/** Shows the price of a redo and asks for confirmation. */
export const MomentRedoModal = observer(function MomentRedoModal({ redo }: { redo: MomentRedo }) {
  const { modal, hideThen } = useDialog()
  const { target, price, isPriceUnknown, isSubmitting, isTargetInProgress } = redo
  if (!target) return null
  const close = hideThen(redo.close)
  const submit = async () => {
    if (await redo.submit()) close()
  }
  const isFilm = Number(target.currentLevel) === MomentLevel.VIDEO
  return (
    <ModalCard
      ref={modal}
      testID="MomentRedo"
      title={FitStr(isFilm ? '重做视频' : '重做图片')}
      onBackPress={isSubmitting ? undefined : close}
    >
      <DialogBox style={styles.box}>
        {price ? (
          priceLines(price).map((line, index) => (
            <DialogMessage key={index} text={line} style={index > 0 && styles.balance} />
          ))
        ) : isPriceUnknown ? (
          <>
            <DialogMessage text={FitStr('价格加载失败')} />
            <TouchableOpacity testID="price-retry" onPress={() => void redo.loadPrice()}>
              <Text style={styles.retry}>{t('chat.album.retry')}</Text>
            </TouchableOpacity>
          </>
        ) : (
          <View style={styles.loading}>
            <ActivityIndicator color={Palette.accent} />
            <DialogMessage text={FitStr('获取价格中...')} style={styles.balance} />
          </View>
        )}
      </DialogBox>
      <DialogButtons>
        <DialogButton
          kind="cancel"
          disabled={isSubmitting}
          title={t('common.title.cancel')}
          onPress={close}
        />
        <DialogButton
          isBusy={isSubmitting}
          disabled={!price || isTargetInProgress}
          meaning={price ? 'order' : undefined}
          title={FitStr(isTargetInProgress ? '生成中' : '重做')}
          onPress={() => void submit()}
        />
      </DialogButtons>
    </ModalCard>
  )
})

const styles = responsiveStyles(() => ({
  box: { minHeight: W(150), justifyContent: 'center' },
  loading: { alignItems: 'center', gap: W(16) },
  balance: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: Palette.inkQuiet },
  retry: {
    marginTop: W(12),
    fontSize: W(28),
    lineHeight: W(40),
    textAlign: 'center',
    color: Palette.inkAccent,
  },
}))
