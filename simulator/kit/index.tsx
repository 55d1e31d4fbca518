import type { ComponentType } from 'react'
import { AppRegistry, StyleSheet, View } from 'react-native'
import { Text } from '../../src/components/basic/Text'
import { KeyedI18n } from '../../src/i18n/KeyedI18n'
import { LanguageKey } from '../../src/i18n/texts'
import { Layers } from '../../src/navigation/toolkit/Layers'
import { address } from '../phone/address'
import KeyboardAvoidingView from '../react-native/KeyboardAvoidingView'
import ScrollView from '../react-native/ScrollView'
import { ButtonsKit } from './ButtonsKit'
import { DialogsKit } from './DialogsKit'
import { InputsKit } from './InputsKit'
import { ListsKit } from './ListsKit'
import { MediaKit } from './MediaKit'
import { kitScreen } from './Openables'
import { PagesKit } from './PagesKit'
import { PickersKit } from './PickersKit'
import { PicturesKit } from './PicturesKit'
import { SheetsKit } from './SheetsKit'
import { VideosKit } from './VideosKit'
import { WidgetsKit } from './WidgetsKit'

/** Groups of controls: `?kit` shows all of them, `?kit=buttons` one. */
const FAMILIES: Record<string, ComponentType> = {
  buttons: ButtonsKit,
  pictures: PicturesKit,
  widgets: WidgetsKit,
  dialogs: DialogsKit,
  sheets: SheetsKit,
  inputs: InputsKit,
  lists: ListsKit,
  pages: PagesKit,
  videos: VideosKit,
  media: MediaKit,
  pickers: PickersKit,
}

const wanted = address.get('kit')
const isChina = address.get('market') === 'china'
const language = (address.get('lang') as LanguageKey) ?? (isChina ? LanguageKey.zhCN : LanguageKey.enUS)
KeyedI18n.setLang(language)
document.documentElement.lang = language

const Kit = () => (
  <KeyboardAvoidingView style={styles.page} behavior="padding">
    <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
      {Object.entries(FAMILIES).map(
        ([name, Family]) =>
          (!wanted || wanted === name) && (
            <View key={name}>
              <Text style={styles.family}>{name}</Text>
              <Family />
            </View>
          ),
      )}
    </ScrollView>
    <Layers screen={kitScreen} />
  </KeyboardAvoidingView>
)

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#18182C' },
  content: { padding: 16, paddingTop: 56 },
  family: { marginBottom: 16, fontSize: 24, fontWeight: 'bold', color: 'white' },
})

document.body.insertAdjacentHTML(
  'beforeend',
  '<output id="heard" style="position:fixed;right:16px;top:66px;color:#FFDA84;font:12px system-ui"></output>',
)
AppRegistry.registerComponent('main', () => Kit)
