import { type ComponentRef, useRef, useState } from 'react'
import { Image, View } from 'react-native'
import searchIcon from '../../assets/common/icon_search.png'
import createIcon from '../../assets/square/create.png'
import identityIcon from '../../assets/square/identity.png'
import sortIcon from '../../assets/square/sort.png'
import { Text } from '../../components/basic/Text'
import { TouchableOpacity } from '../../components/basic/TouchableOpacity'
import { Backdrop } from '../../components/buttons/Backdrop'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { TextTabs } from '../../components/lists/TextTabs'
import { t, tOr } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { alpha, Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { BaseModal } from '../../navigation/BaseModal'
import { Router } from '../../navigation/Router'
import { SORTS, type SquareVM } from './SquareVM'

/** Chinese source texts for `FitStr`. */
const SORT_NAMES = { recommend: '按推荐排序', unlock: '解锁最多', newest: '最新发布' }

interface SquareHeaderProps {
  vm: SquareVM
  onBack: () => void
  onCategory: (index: number) => void
}

/** Search field, categories, sort menu, and the buttons for the user's identity and for creating a role. */
export const SquareHeader = observer(function SquareHeader({ vm, onBack, onCategory }: SquareHeaderProps) {
  const sortButton = useRef<ComponentRef<typeof View>>(null)
  /** Lower edge of the sort button in the window, in points: top of the menu. Undefined while the menu is closed. */
  const [sortingAt, setSortingAt] = useState<number>()
  const close = () => setSortingAt(undefined)
  const placeholder = tOr('apollo.square.search_placeholder', FitStr(vm.searchPlaceholder))
  return (
    <>
      <View style={styles.row}>
        <TouchableOpacity testID="back" accessibilityLabel={t('common.btn.return')} onPress={onBack}>
          <Image source={Res.icon.back} style={styles.back} />
        </TouchableOpacity>
        <TouchableOpacity
          testID="search"
          accessibilityLabel={placeholder}
          style={[styles.pill, styles.search]}
          onPress={() => Router.gotoPage('CharacterSearchPage')}
        >
          <Image source={searchIcon} style={styles.icon} />
          <Text numberOfLines={1} style={styles.placeholder}>
            {placeholder}
          </Text>
        </TouchableOpacity>
        <TouchableOpacity
          testID="create"
          accessibilityLabel={t('square.title_bar.create_role')}
          style={styles.pill}
          onPress={() => Router.gotoPage('MyWorkPage')}
        >
          <Image source={createIcon} style={styles.icon} />
          <Text numberOfLines={1} style={styles.create}>
            {t('square.title_bar.create_role')}
          </Text>
        </TouchableOpacity>
      </View>
      <View style={styles.row}>
        <TextTabs
          isTitle
          tabs={vm.secondCategories.map(({ id, name }) => ({ title: name, value: id }))}
          selected={vm.curSecondCategory?.id}
          onTab={id => onCategory(vm.secondCategories.findIndex(category => category.id === id))}
        />
        <TouchableOpacity
          testID="identity"
          accessibilityLabel={t('accountInfo.field.identity')}
          hitSlop={iconReach()}
          onPress={() => Router.gotoPage('IdentitySelectPage')}
        >
          <Image source={identityIcon} style={styles.icon} />
        </TouchableOpacity>
        <TouchableOpacity
          ref={sortButton}
          testID="sort"
          accessibilityLabel={FitStr(SORT_NAMES[vm.sortBy])}
          hitSlop={iconReach()}
          // Measured, not taken from the event: a press by a screen reader has no position.
          onPress={() =>
            sortButton.current?.measureInWindow((_x, y, _width, height) => setSortingAt(y + height))
          }
        >
          <Image source={sortIcon} style={styles.icon} />
        </TouchableOpacity>
      </View>
      {sortingAt !== undefined && (
        <BaseModal onBackPress={close}>
          <Backdrop accessibilityLabel={t('common.title.cancel')} onPress={close} />
          <View role="radiogroup" style={[styles.menu, { top: sortingAt + W(12) }]}>
            {SORTS.map(sort => (
              <DebounceButton
                key={sort}
                testID={`sort-${sort}`}
                accessibilityRole="radio"
                aria-checked={sort === vm.sortBy}
                accessibilityLabel={FitStr(SORT_NAMES[sort])}
                onPress={() => {
                  close()
                  vm.applySortBy(sort)
                }}
              >
                <Text style={[styles.option, sort === vm.sortBy && styles.chosen]}>
                  {FitStr(SORT_NAMES[sort])}
                </Text>
              </DebounceButton>
            ))}
          </View>
        </BaseModal>
      )}
    </>
  )
})

/** Half of the gap between two icons, so that their touch areas don't overlap. */
const iconReach = () => ({ top: W(24), bottom: W(24), left: W(10), right: W(10) })

const styles = responsiveStyles(() => ({
  row: {
    height: W(112),
    paddingHorizontal: W(26),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(20),
  },
  back: { width: W(40), height: W(40) },
  icon: { width: W(40), height: W(40), tintColor: Palette.text },
  pill: {
    height: W(72),
    paddingHorizontal: W(24),
    borderRadius: W(36),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(12),
    backgroundColor: Palette.pane,
  },
  search: { flex: 1 },
  placeholder: { flex: 1, fontSize: W(28), color: Palette.textQuiet },
  create: { maxWidth: W(280), fontSize: W(28), fontWeight: '600', color: Palette.text },
  menu: {
    position: 'absolute',
    right: W(26),
    minWidth: W(194),
    paddingBottom: W(32),
    borderRadius: W(20),
    borderWidth: 1,
    borderColor: alpha(Palette.light, 0.1),
    backgroundColor: Palette.card,
  },
  option: {
    paddingTop: W(32),
    paddingHorizontal: W(32),
    fontSize: W(28),
    textAlign: 'center',
    color: alpha(Palette.text, 0.7),
  },
  chosen: { fontWeight: 'bold', color: Palette.text },
}))
