import { StyleSheet } from 'react-native'
import { Text } from '../../src/components/basic/Text'
import { PageBackground } from '../../src/components/PageBackground'
import { Example } from './Example'

const GROUNDS = {
  common: {},
  'home, with a meteor': { useHomePageBg: true, showMeteor: true },
  'lit from the right': { userTopRightLightStyle: true },
  'lit from the left': { userTopLeftLightStyle: true },
  'role settings': { roleSetStyle: true },
  'glow and gift': { showTopRightLight: true, showGiftBox: true },
  'own colour': { style: { backgroundColor: '#282841' } },
}

export function PagesKit() {
  return Object.entries(GROUNDS).map(([name, ground]) => (
    <Example key={name} name={`PageBackground, ${name}`} style={own.page}>
      <PageBackground {...ground}>
        <Text style={own.text}>{name}</Text>
      </PageBackground>
    </Example>
  ))
}

const own = StyleSheet.create({
  page: { height: 520, borderRadius: 16, overflow: 'hidden' },
  text: { margin: 24, fontSize: 20, color: 'white' },
})
