import { createRef } from 'react'
import { Image, ScrollView, View } from 'react-native'
import clearIcon from '../../../assets/square/clear.png'
import helpIcon from '../../../assets/square/help.png'
import starIcon from '../../../assets/square/star.png'
import { Text } from '../../../components/basic/Text'
import type { TextInput } from '../../../components/basic/TextInput'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { PillButton } from '../../../components/buttons/PillButton'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { EmptyView } from '../../../components/EmptyView'
import { SearchField } from '../../../components/inputs/SearchField'
import { SectionHeading } from '../../../components/lists/SectionHeading'
import { RoleCard } from '../../../components/roles/RoleCard'
import { RoleGrid } from '../../../components/roles/RoleGrid'
import { TitledPage } from '../../../components/TitledPage'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import { CharacterSearchVM } from './CharacterSearchVM'

/** Milliseconds until the page's opening animation has ended; the keyboard would make it stutter. */
const FOCUS_DELAY = 400

/** Searches the public roles. */
export class CharacterSearchPage extends basePage {
  static override pageName = 'CharacterSearchPage'
  static override options = { eventTitle: '角色搜索' }

  readonly #vm = this.retainStore(() => new CharacterSearchVM())
  readonly #field = createRef<TextInput>()

  override start() {
    const life = new Scope()
    // Results of a search that has begun meanwhile would disappear under the keyboard.
    life.after(FOCUS_DELAY, () => this.#vm.hasSearched || this.#field.current?.focus())
    return life.end
  }

  #search = (word?: string) => background(this.#vm.search(word), 'search')

  _render() {
    const vm = this.#vm
    return (
      <TitledPage
        title=""
        bar={{
          leftCustomNode: (
            <View style={styles.search}>
              <SearchField
                testID="search-field"
                ref={this.#field}
                value={vm.searchKeyword}
                placeholder={vm.placeholder}
                onChangeText={vm.onKeywordChange}
                onSubmitEditing={() => this.#search()}
              />
            </View>
          ),
          menuNodes: (
            <DebounceButton testID="search" onPress={() => this.#search()}>
              <Text style={styles.action}>{t('characterSearch.btn.search')}</Text>
            </DebounceButton>
          ),
        }}
        over={<ScreenAlertView alert={vm.alert} />}
      >
        {({ insets, contentWidth }) => {
          if (vm.showHistorySection) return this.#history()
          if (!vm.hasSearched) return null
          return (
            <RoleGrid
              list={vm.results}
              width={contentWidth}
              bottomInset={insets.bottom}
              sideInset={insets.left}
              empty={this.#nothing()}
              renderCard={(role, size) => (
                <RoleCard
                  testID={`role-${role.id}`}
                  role={role}
                  size={size}
                  onPress={() =>
                    Router.gotoPage('RoleDetailNewPage', { characterNo: role.characterNo, roleId: role.id })
                  }
                />
              )}
            />
          )
        }}
      </TitledPage>
    )
  }

  #history() {
    const { historyList, askToClear } = this.#vm
    return (
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.history}>
        <SectionHeading title={t('characterSearch.section.history')}>
          <DebounceButton
            testID="clear-history"
            accessibilityLabel={t('characterSearch.clear_history.title')}
            onPress={askToClear}
          >
            <Image source={clearIcon} style={styles.icon} />
          </DebounceButton>
        </SectionHeading>
        <View style={styles.words}>
          {historyList.map(word => (
            <DebounceButton
              key={word}
              accessibilityLabel={word}
              style={styles.word}
              onPress={() => this.#search(word)}
            >
              <Text numberOfLines={1} style={styles.text}>
                {word}
              </Text>
            </DebounceButton>
          ))}
        </View>
      </ScrollView>
    )
  }

  /** Without results: buttons to commission a role, or to create one. */
  #nothing = () => (
    <EmptyView type="role" factor={0.5} tips={t('characterSearch.empty.no_result')}>
      <View style={styles.ways}>
        <PillButton
          debounce={0}
          leftIcon={helpIcon}
          title={t('characterSearch.empty.btn.entrust')}
          buttonStyle={[styles.way, styles.quiet]}
          onPress={() => background(this.#vm.openHelp(), 'open the help page')}
        />
        <PillButton
          gradient
          debounce={0}
          leftIcon={starIcon}
          title={t('square.title_bar.create_role')}
          buttonStyle={styles.way}
          onPress={() => Router.gotoPage('MyWorkPage')}
        />
      </View>
    </EmptyView>
  )
}

const styles = responsiveStyles(() => ({
  search: { width: W(520), marginLeft: W(24) },
  action: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
  history: { paddingTop: W(32), paddingHorizontal: W(42) },
  icon: { width: W(36), height: W(36) },
  words: { flexDirection: 'row', flexWrap: 'wrap', gap: W(20) },
  word: {
    maxWidth: '100%',
    height: W(64),
    paddingHorizontal: W(28),
    borderRadius: W(32),
    justifyContent: 'center',
    backgroundColor: Palette.pane,
  },
  text: { fontSize: W(26), color: Palette.text },
  ways: { marginTop: W(56), flexDirection: 'row', gap: W(24) },
  way: { minWidth: W(234), height: W(86), borderRadius: W(43) },
  quiet: { borderColor: alpha(Palette.light, 0.3), backgroundColor: 'transparent' },
}))
