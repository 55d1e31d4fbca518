/*
 * Draws the action bar in three variants and the page background once for each entry of a table of
 * props. It keeps no state; the presses that are handled go to `report`.
 */
import { StyleSheet } from 'react-native'
import { ActionBar } from '../../src/components/ActionBar'
import { Text } from '../../src/components/basic/Text'
import { PageBackground } from '../../src/components/PageBackground'
import { Example, report } from './Example'

/**
 * Each key is the example's label, its React key and the text drawn on the ground; each value is
 * spread as props onto `PageBackground`. The empty object shows the defaults, and a new entry
 * becomes a new example by itself.
 */
const GROUNDS = {
  common: {},
  'home, with a meteor': { useHomePageBg: true, showMeteor: true },
  'lit from the right': { userTopRightLightStyle: true },
  'lit from the left': { userTopLeftLightStyle: true },
  'role settings': { roleSetStyle: true },
  'glow and gift': { showTopRightLight: true, showGiftBox: true },
  'own colour': { style: { backgroundColor: '#282841' } },
}

/**
 * Only the first bar keeps the default `safeArea`; the others turn it off, since they sit further
 * down in the same box.
 */
const Bars = () => (
  <Example name="ActionBar" style={own.bars}>
    <ActionBar title="暂无记录" backPress={() => report('back')} />
    <ActionBar
      borderBackBtn
      safeArea={false}
      title="A very long title that has to end before the button does"
    />
    <ActionBar
      hideBackNav
      showRightBtn
      safeArea={false}
      title="暂无道具"
      btnText="去购买"
      btnTextStyle={own.action}
      btnPress={() => report('action')}
    />
  </Example>
)

const Grounds = () =>
  Object.entries(GROUNDS).map(([name, ground]) => (
    <Example key={name} name={`PageBackground, ${name}`} style={own.page}>
      <PageBackground {...ground}>
        <Text style={own.text}>{name}</Text>
      </PageBackground>
    </Example>
  ))

export const PagesKit = () => (
  <>
    <Bars />
    <Grounds />
  </>
)

/**
 * `overflow: 'hidden'` cuts the background to the rounded corners of `page`.
 */
const own = StyleSheet.create({
  bars: { backgroundColor: '#282841' },
  action: { color: '#9881FF' },
  page: { height: 520, borderRadius: 16, overflow: 'hidden' },
  text: { margin: 24, fontSize: 20, color: 'white' },
})
