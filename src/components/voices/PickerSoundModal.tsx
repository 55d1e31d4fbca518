import { useRef, useState } from 'react'
import { FlatList, type ImageSourcePropType, ScrollView, useWindowDimensions, View } from 'react-native'
import reset from '../../assets/common/icon_reset.png'
import add from '../../assets/create/add.png'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { SoundPlayer } from '../../native/media/SoundPlayer'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { AudioFocus } from '../AudioFocus'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { DiamondActionButton } from '../buttons/DiamondActionButton'
import { PillButton } from '../buttons/PillButton'
import { SegmentedSwitch } from '../buttons/SegmentedSwitch'
import { BaseActionSheet } from '../sheets/BaseActionSheet'
import { SheetHandle } from '../sheets/SheetHandle'
import { VoiceRow } from './VoiceRow'
import {
  chosenOf,
  openedOn,
  type PickableVoice,
  sampleOf,
  silenced,
  tagsOf,
  tappedOn,
  type VoiceLists,
} from './voicePick'

interface PickerSoundModalProps {
  /** The app's own voices. */
  list?: VoiceLists['system']
  /** The user's cloned voices. */
  cloneVoiceList?: VoiceLists['cloned']
  /** `ttsValue` of the current voice. */
  ttsValue?: string
  onChange?: (voice: PickableVoice) => void
  /** Fires after the sheet has closed. */
  onClose?: () => void
  onRefreshCloneVoice?: () => void
  onCreateCloneVoice?: () => void
}

const CATEGORIES = ['system', 'cloned'] as const

/** Plays voice samples and picks a voice. The owner loads the lists, and removes the sheet after `onClose`. */
export function PickerSoundModal({
  list = [],
  cloneVoiceList = [],
  ttsValue = '',
  onChange,
  onClose,
  onRefreshCloneVoice,
  onCreateCloneVoice,
}: PickerSoundModalProps) {
  const window = useWindowDimensions()
  const sheet = useRef<BaseModalHandle>(null)
  const lists = { system: list, cloned: cloneVoiceList }
  const [pick, setPick] = useState(() => openedOn(ttsValue, lists))
  const sample = sampleOf(pick, lists, ttsValue)
  const chosen = chosenOf(pick, lists)
  const isSystem = pick.category === 'system'
  const tags = tagsOf(list)
  const shown: readonly PickableVoice[] = isSystem
    ? list.filter(({ tag }) => !pick.tag || tag === pick.tag)
    : cloneVoiceList
  const close = () => {
    setPick(silenced)
    sheet.current?.hide(onClose)
  }
  const create = () => {
    setPick(silenced)
    onCreateCloneVoice?.()
  }
  const confirm = () => {
    if (!chosen) return
    onChange?.(chosen)
    close()
  }
  return (
    <BaseActionSheet
      ref={sheet}
      safeArea
      avoidNavigationBar
      navigationBarBackgroundColor={Palette.card}
      testID="PickerSoundModal"
      onBackdropPress={close}
    >
      {({ landscape, maxHeight }) => (
        <View style={{ height: landscape ? maxHeight * 0.95 : window.height * 0.65 }}>
          <SheetHandle />
          <SegmentedSwitch
            data={[t('pickerSoundModal.text.system_sound'), t('chat.short_drama.label.my_voice')]}
            selIndex={CATEGORIES.indexOf(pick.category)}
            style={styles.categories}
            onPress={({ index }) => setPick({ ...pick, category: CATEGORIES[index]! })}
          />
          {isSystem && !!tags.length && (
            <ScrollView
              horizontal
              showsHorizontalScrollIndicator={false}
              style={styles.tags}
              contentContainerStyle={styles.tagRow}
            >
              {['', ...tags].map(tag => (
                <DebounceButton
                  key={tag}
                  accessibilityRole="radio"
                  aria-checked={tag === pick.tag}
                  activeOpacity={0.8}
                  style={[styles.tag, tag === pick.tag && styles.marked]}
                  onPress={() => setPick({ ...pick, tag })}
                >
                  <Text style={styles.tagText}>{tag || t('common.text.all')}</Text>
                </DebounceButton>
              ))}
            </ScrollView>
          )}
          <FlatList
            data={shown}
            extraData={pick}
            keyExtractor={(voice, index) => `${voice.ttsValue ?? ''}:${index}`}
            initialNumToRender={shown.length}
            style={styles.list}
            contentContainerStyle={styles.rows}
            renderItem={({ item }) => (
              <VoiceRow
                voice={item}
                isCloned={!isSystem}
                isMarked={pick.selected !== '' && item.ttsValue === pick.selected}
                isHeard={pick.isPlaying && sample !== '' && item.demoAudio === sample}
                onPress={() => setPick(tappedOn(pick, item, ttsValue))}
              />
            )}
            ListEmptyComponent={
              <View style={styles.empty}>
                <Text style={styles.emptyText}>
                  {isSystem ? FitStr('暂无数据') : t('pickerSoundModal.empty.there_are_no_cloned_sounds')}
                </Text>
                {!isSystem && (
                  <View style={styles.choices}>
                    <Refresh onPress={onRefreshCloneVoice} />
                    <Create onPress={create} />
                  </View>
                )}
              </View>
            }
          />
          {isSystem || !cloneVoiceList.length ? (
            <DiamondActionButton
              testID="voice-confirm"
              title={t('common.btn.ok')}
              enable={chosen !== undefined}
              bottomInset={W(20)}
              onPress={confirm}
            />
          ) : (
            <View style={styles.bar}>
              <Refresh onPress={onRefreshCloneVoice} />
              <Create icon={add} onPress={create} />
              <DebounceButton
                testID="voice-confirm"
                activeOpacity={0.8}
                disabled={!chosen}
                style={[styles.ok, !chosen && styles.dimmed]}
                onPress={confirm}
              >
                <Text style={styles.okText}>{t('common.btn.ok')}</Text>
              </DebounceButton>
            </View>
          )}
          <AudioFocus isPlaying={pick.isPlaying && sample !== ''} />
          {pick.isPlaying && sample !== '' && <SoundPlayer source={sample} onEnd={() => setPick(silenced)} />}
        </View>
      )}
    </BaseActionSheet>
  )
}

const Refresh = ({ onPress }: { onPress?: () => void }) => (
  <PillButton
    testID="voices-refresh"
    title={t('pickerSoundModal.empty.refresh')}
    leftIcon={reset}
    buttonStyle={styles.quiet}
    textStyle={styles.quietText}
    onPress={onPress}
  />
)

const Create = ({ icon, onPress }: { icon?: ImageSourcePropType; onPress: () => void }) => (
  <PillButton
    leftIcon={icon}
    testID="voices-create"
    title={t('common.empty.create_new_sound')}
    debounce={0}
    buttonStyle={styles.quiet}
    textStyle={styles.quietText}
    onPress={onPress}
  />
)

const styles = responsiveStyles(() => ({
  categories: { width: 'auto', marginHorizontal: W(42) },
  // A long list below would take its height.
  tags: { flexGrow: 0, flexShrink: 0, marginTop: W(24) },
  tagRow: { paddingHorizontal: W(42), columnGap: W(16) },
  tag: {
    height: W(64),
    paddingHorizontal: W(28),
    borderRadius: W(32),
    justifyContent: 'center',
    backgroundColor: Palette.field,
  },
  marked: { backgroundColor: Palette.accent },
  tagText: { fontSize: W(26), color: Palette.text },
  // Ends above the buttons: no row shines through them.
  list: { marginBottom: W(126) },
  rows: { paddingVertical: W(12), paddingHorizontal: W(42) },
  empty: { alignItems: 'center', paddingTop: W(120) },
  emptyText: { fontSize: W(28), lineHeight: W(40), color: Palette.textQuiet },
  choices: { flexDirection: 'row', marginTop: W(40), columnGap: W(20) },
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    paddingTop: W(16),
    paddingBottom: W(20),
    paddingHorizontal: W(42),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(16),
    backgroundColor: Palette.card,
  },
  quiet: {
    height: W(90),
    borderRadius: W(45),
    borderWidth: 0,
    backgroundColor: Palette.pane,
  },
  quietText: { fontSize: W(26) },
  ok: {
    flex: 1,
    height: W(90),
    borderRadius: W(45),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Palette.accentGround,
  },
  okText: { fontSize: W(28), fontWeight: '600', color: Palette.text },
  dimmed: { opacity: 0.5 },
}))
