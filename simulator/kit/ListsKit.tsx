/*
 * Shows list parts, from headings and tabs to rows, paged lists and role cards, with made-up data.
 * The paged examples run a real `PagedList` over a local `fetchPage` that counts out rows and can
 * refuse the first requests, so that filled, empty and failed lists can be seen without a server.
 * Selection and switches live in small stateful wrappers, and presses mostly go to `report`.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { AccessibleSwitch } from '../../src/components/buttons/AccessibleSwitch'
import { BalanceHeading } from '../../src/components/lists/BalanceHeading'
import { ListCard } from '../../src/components/lists/ListCard'
import { ListRow } from '../../src/components/lists/ListRow'
import { PagedRows } from '../../src/components/lists/PagedRows'
import { SectionHeading } from '../../src/components/lists/SectionHeading'
import { TextTabs } from '../../src/components/lists/TextTabs'
import { type CardRole, RoleCard } from '../../src/components/roles/RoleCard'
import { t } from '../../src/i18n/KeyedI18n'
import { Res } from '../../src/look/Res'
import { PagedList } from '../../src/services/lists/PagedList'
import { Example, report, styles } from './Example'
import { picture } from './PicturesKit'

/**
 * Used as a row title, a tab and a character name, to show how each copes with more text than
 * fits.
 */
const LONG = 'Everything that has ever been said about the lantern, and by whom'

/** Pages of five rows, `count` rows in all. The first `fails` requests are rejected. */
function pages(count: number, fails = 0) {
  // Lives in the closure, so each list counts its own refusals.
  let refusals = fails
  const list = new PagedList({
    size: 5,
    // Rows such as "2.3" hold the page and the place on it, which makes them unique within a list
    // and fit to be keys.
    keyOf: (row: string) => row,
    fetchPage: async page => {
      // Compares first and then subtracts: with `fails` at 1 the first request throws and the
      // second is answered. Going below zero later does no harm.
      if (refusals-- > 0) throw new Error('No answer')
      // Pages count from 1. For 13 rows they hold 5, 5 and 3; from page 4 on the difference is
      // negative, and `Math.max` turns it into an empty page.
      return Array.from(
        { length: Math.min(5, Math.max(0, count - (page - 1) * 5)) },
        (_, at) => `${page}.${at + 1}`,
      )
    },
  })
  // Starts the first page without waiting, so the caller gets the list while it may still be
  // loading.
  void list.load()
  return list
}

function Pages({ name, count, fails }: { name: string; count: number; fails?: number }) {
  // The initialiser runs once per mount. Calling `pages` on every render would make a new list and
  // start another load each time.
  const [list] = useState(() => pages(count, fails))
  return (
    <Example name={`PagedRows, ${name}`} style={own.list}>
      <PagedRows isCard list={list} keyOf={row => row} renderRow={row => <ListRow title={row} />} />
    </Example>
  )
}

/**
 * The title doubles as the value, which is why the state in `Tabs` can start as 'First'.
 */
const TABS = ['First', 'Second', LONG].map(title => ({ title, value: title }))

function Tabs({ isTitle = false }: { isTitle?: boolean }) {
  const [selected, setSelected] = useState('First')
  return <TextTabs isTitle={isTitle} tabs={TABS} selected={selected} onTab={value => setSelected(value)} />
}

function Rows() {
  const [isOn, setOn] = useState(true)
  const press = () => report('ListRow')
  return (
    <ListCard>
      <ListRow title={t('common.text.my_diamond')} value="128" onPress={press} />
      <ListRow icon={Res.icon.info} title="With an icon" note="and a line that explains" onPress={press} />
      <ListRow title={LONG} value="cut before the title is" onPress={press} />
      <ListRow isSelected title="In force" onPress={press} />
      <ListRow isDisabled title="Can't be pressed" onPress={press} />
      <ListRow title="With a switch">
        <AccessibleSwitch accessibilityLabel="With a switch" value={isOn} onValueChange={setOn} />
      </ListRow>
    </ListCard>
  )
}

const SIZE = { width: 165, height: 292 }
/**
 * Common base of the example cards, which spread it and override single fields. `imageStyle` is
 * JSON in a string, not an object.
 */
const ROLE: CardRole = {
  characterName: 'Sorrel',
  exactAge: 24,
  characterDescription: 'Keeps a lighthouse, and a diary that nobody has read yet.',
  appImageUrl: picture(345, 610).uri,
  imageStyle: '{"hex":"#5B3A2E"}',
}

export const ListsKit = () => (
  <>
    <Example name="BalanceHeading">
      <BalanceHeading label={t('common.text.my_diamond')} amount={1280} />
    </Example>
    <Example name="SectionHeading: plain, leading on">
      <SectionHeading title={t('common.text.my_diamond')} />
      <SectionHeading title={t('common.text.my_diamond')} onPress={() => report('SectionHeading')} />
    </Example>
    <Example name="TextTabs: over a list, as a title">
      <Tabs />
      <Tabs isTitle />
    </Example>
    <Example name="ListCard with ListRows">
      <Rows />
    </Example>
    <Pages name="three pages" count={13} />
    <Pages name="nothing there" count={0} />
    <Pages name="refused once" count={3} fails={1} />
    <Example name="RoleCard: known, one's own, expired" style={styles.row}>
      <RoleCard role={{ ...ROLE, unLocked: true }} size={SIZE} onPress={() => report('RoleCard')} />
      <RoleCard
        role={{ ...ROLE, selfCreate: true, characterName: LONG }}
        size={SIZE}
        onPress={() => undefined}
      />
      <RoleCard role={{ appImageUrl: '/missing.png' }} size={SIZE} onPress={() => undefined} />
    </Example>
  </>
)

/**
 * A fixed height gives the empty list as much room as the one with 13 rows.
 */
const own = StyleSheet.create({ list: { height: 320 } })
