import { type ReactNode, useRef, useState } from 'react'
import { Image, ScrollView, View } from 'react-native'
import diamond from '../../../assets/common/diamond.png'
import closeIcon from '../../../assets/common/icon_close.png'
import marked from '../../../assets/common/sel44.png'
import unmarked from '../../../assets/common/unsel44.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { MainButton } from '../../../components/buttons/MainButton'
import { getCommonPropIconSource } from '../../../components/props/propIcons'
import { BaseActionSheet } from '../../../components/sheets/BaseActionSheet'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import type { BaseModalHandle } from '../../../navigation/BaseModal'
import { getCommonPropIconType, PropTypes } from '../../../services/props/PropTypes'
import type { RoleUnlockOption } from './Unlocking'

interface UnlockMethodModalProps {
  options: readonly RoleUnlockOption[]
  defaultOptionKey?: string
  onConfirm(option: RoleUnlockOption): void
  onClose(): void
  onRecharge(): void
}

const DIAMONDS = 2
const CARDS: unknown[] = [PropTypes.CHARACTER_REDEEM, PropTypes.ROLE_EXPERIENCE_CARD]

const isRecharge = (option: RoleUnlockOption | undefined) => option?.action === 'RECHARGE'

/** Sheet to choose between diamonds and cards. */
export function UnlockMethodModal({
  options,
  defaultOptionKey,
  onConfirm,
  onClose,
  onRecharge,
}: UnlockMethodModalProps) {
  const sheet = useRef<BaseModalHandle>(null)
  // By key: the options may be reloaded while the sheet is open.
  const [chosen, choose] = useState(defaultOptionKey)
  const selected = options.find(({ optionKey }) => optionKey === chosen) ?? options[0]
  const hideThen = (then: () => void) => () => sheet.current?.hide(then)
  const recharge = hideThen(onRecharge)
  const confirm = () => {
    if (isRecharge(selected)) recharge()
    else if (selected) hideThen(() => onConfirm(selected))()
  }
  return (
    <BaseActionSheet
      ref={sheet}
      safeArea
      testID="UnlockMethodModal"
      backdropOpacity={0.6}
      contentStyle={styles.content}
      onBackdropPress={hideThen(onClose)}
    >
      <View style={styles.header}>
        <Text role="heading" style={styles.heading}>
          {t('roleDetailNew.title.choose_unlock_method')}
        </Text>
        <DebounceButton
          testID="unlock-close"
          accessibilityLabel={t('common.title.cancel')}
          hitSlop={16}
          onPress={hideThen(onClose)}
        >
          <Image source={closeIcon} style={styles.close} />
        </DebounceButton>
      </View>
      <ScrollView
        role="radiogroup"
        bounces={false}
        showsVerticalScrollIndicator={false}
        style={styles.options}
      >
        {options.map(option => (
          <Option
            key={option.optionKey}
            option={option}
            isSelected={option === selected}
            onPress={isRecharge(option) ? recharge : () => choose(option.optionKey)}
          />
        ))}
      </ScrollView>
      <View style={styles.foot}>
        <MainButton testID="unlock-confirm" title={t('roleDetailNew.title.unlock_now')} onPress={confirm} />
      </View>
    </BaseActionSheet>
  )
}

function iconOf({ propType, optionType }: RoleUnlockOption) {
  if (CARDS.includes(Number(propType))) return getCommonPropIconSource(getCommonPropIconType(propType))
  return optionType === DIAMONDS ? diamond : undefined
}

/** Text for the available amount of an option. */
function holding({ optionType, availableAmount = 0, availableCount = 0 }: RoleUnlockOption) {
  return optionType === DIAMONDS
    ? t('roleDetailNew.text.my_balance_balance', { values: { balance: availableAmount } })
    : t('roleDetailNew.text.count_available', { values: { count: availableCount } })
}

interface OptionProps {
  option: RoleUnlockOption
  isSelected: boolean
  onPress(): void
}

function Option({ option, isSelected, onPress }: OptionProps) {
  const icon = iconOf(option)
  const note = [option.propDesc, holding(option)].filter(Boolean).join(' | ')
  const leadsOn = isRecharge(option)
  const mark: ReactNode = leadsOn ? (
    <Text style={styles.recharge}>{t('roleDetailNew.text.recharge')}</Text>
  ) : (
    <Image source={isSelected ? marked : unmarked} style={styles.mark} />
  )
  return (
    <DebounceButton
      testID={`unlock-${option.optionKey}`}
      accessibilityRole={leadsOn ? 'button' : 'radio'}
      accessibilityLabel={[option.propName, note, leadsOn && t('roleDetailNew.text.recharge')]
        .filter(Boolean)
        .join(', ')}
      aria-checked={leadsOn ? undefined : isSelected}
      activeOpacity={0.7}
      style={[styles.option, isSelected && styles.selected]}
      onPress={() => onPress()}
    >
      <View style={styles.icon}>
        {icon && <Image source={icon} resizeMode="contain" style={styles.picture} />}
      </View>
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {option.propName}
        </Text>
        <Text numberOfLines={1} style={styles.note}>
          {note}
        </Text>
      </View>
      {mark}
    </DebounceButton>
  )
}

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42), paddingTop: W(36) },
  header: {
    marginBottom: W(28),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  heading: { flex: 1, fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  close: { width: W(40), height: W(40) },
  options: { maxHeight: W(600), marginBottom: W(32) },
  foot: { paddingBottom: W(32) },
  option: {
    minHeight: W(130),
    marginBottom: W(16),
    padding: W(18),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(20),
    borderRadius: W(24),
    borderWidth: 1.5,
    borderColor: 'transparent',
    backgroundColor: Palette.glass,
  },
  selected: { borderColor: Palette.chosen, backgroundColor: alpha(Palette.accent, 0.26) },
  icon: { width: W(90), height: W(90), alignItems: 'center', justifyContent: 'center' },
  picture: { width: W(90), height: W(90) },
  words: { flex: 1, gap: W(4) },
  name: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  note: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  mark: { width: W(40), height: W(40) },
  recharge: {
    paddingHorizontal: W(24),
    paddingVertical: W(12),
    borderRadius: W(32),
    overflow: 'hidden',
    fontSize: W(24),
    lineHeight: W(34),
    fontWeight: '600',
    color: Palette.text,
    backgroundColor: Palette.accentGround,
  },
}))
