import { Image, View } from 'react-native'
import marked from '../../../assets/common/sel44.png'
import unmarked from '../../../assets/common/unsel44.png'
import placeholder from '../../../assets/create/portrait_placeholder.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { LabelTag } from '../../../components/LabelTag'
import { StateTag } from '../../../components/StateTag'
import { WWImage } from '../../../components/WWImage'
import { nameOr } from '../../../core/nameOr'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { PrivateStatus } from '../../../services/roles/RoleCreateEnums'
import type { CharacterListItem } from '../../../services/roles/works'
import { utcToLocal } from '../../../services/values/DateUtil'

/** Indexed by publish state. */
const STATES = [
  { state: 'draft', text: 'myWork.title.draft' },
  { state: 'making', text: 'roleCreate.btn.generating' },
  { state: 'ready', text: 'myWork.title.published' },
  { state: 'making', text: 'myWork.title.under_review' },
  { state: 'making', text: 'myWork.title.cg_is_being_generated' },
] as const

interface MyWorkItemProps {
  data: CharacterListItem
  isNameHidden: boolean
  /** Rows are being selected. */
  isEdit: boolean
  selected: boolean
  selectable: boolean
  onPress(): void
}

/** One of the user's own roles, with its publish state. */
export function MyWorkItem({ data, isNameHidden, isEdit, selected, selectable, onPress }: MyWorkItemProps) {
  const { characterName, exactAge, zodiacSign, occupation, privateStatus, publishStatus, appImageUrl } = data
  const state = STATES[Number(publishStatus)]
  const name = nameOr(isNameHidden ? '' : characterName, t('myWork.title.not_named_yet'))
  const tags = [exactAge, zodiacSign, occupation].flatMap(tag => tag || [])
  const modifyTime = utcToLocal(data.modifyTime)
  const isOff = isEdit && !selectable
  return (
    <DebounceButton
      testID={`work-${data.characterNo}`}
      accessibilityLabel={[name, state && t(state.text)].filter(Boolean).join(', ')}
      accessibilityRole={isEdit ? 'checkbox' : undefined}
      aria-checked={isEdit ? selected : undefined}
      activeOpacity={0.8}
      disabled={isOff}
      style={[styles.row, isOff && styles.off]}
      onPress={onPress}
    >
      {isEdit && <Image source={selected ? marked : unmarked} style={styles.mark} />}
      <View style={styles.card}>
        <WWImage
          source={{ uri: appImageUrl ?? '' }}
          imageType="default"
          placeholderImage={placeholder}
          style={styles.picture}
        />
        <View style={styles.words}>
          <View>
            <View style={styles.head}>
              <Text numberOfLines={2} style={styles.name}>
                {name}
              </Text>
              {typeof privateStatus === 'number' && (
                <LabelTag
                  text={t(`myWork.title.${privateStatus === PrivateStatus.Public ? 'public' : 'private'}`)}
                />
              )}
            </View>
            {!!tags.length && (
              <View style={styles.tags}>
                {tags.map((tag, place) => (
                  <LabelTag key={place} text={tag} containerStyle={styles.tag} />
                ))}
              </View>
            )}
            <Text numberOfLines={2} style={[styles.note, styles.description]}>
              {data.characterDescription || t('myWork.title.no_role_introduction_has_been')}
            </Text>
          </View>
          <Text numberOfLines={1} style={styles.time}>
            {modifyTime && t('myWork.title.last_edited_modifytime', { values: { modifyTime } })}
          </Text>
        </View>
        {state && <StateTag state={state.state} text={t(state.text)} />}
      </View>
    </DebounceButton>
  )
}

const styles = responsiveStyles(() => ({
  row: { marginTop: W(24), flexDirection: 'row', alignItems: 'center' },
  off: { opacity: 0.5 },
  mark: { width: W(44), height: W(44), marginRight: W(20) },
  card: {
    flex: 1,
    padding: W(20),
    borderRadius: W(24),
    overflow: 'hidden',
    flexDirection: 'row',
    backgroundColor: Palette.glass,
  },
  picture: { width: W(178), height: W(228), borderRadius: W(16), backgroundColor: Palette.well },
  words: { flex: 1, marginLeft: W(24), paddingTop: W(36), justifyContent: 'space-between' },
  head: { flexDirection: 'row', alignItems: 'center', columnGap: W(12) },
  name: {
    flexShrink: 1,
    minWidth: 0,
    fontSize: W(32),
    lineHeight: W(46),
    fontWeight: '700',
    color: Palette.text,
  },
  tags: { marginVertical: W(8), flexDirection: 'row', flexWrap: 'wrap', gap: W(8) },
  tag: { maxWidth: '100%' },
  note: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: Palette.textSoft },
  description: { color: Palette.textQuiet },
  time: { marginTop: W(8), fontSize: W(22), lineHeight: W(30), color: Palette.textQuiet },
}))
