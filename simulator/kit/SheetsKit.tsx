import { type ComponentProps, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { ActionSheetList } from '../../src/components/ActionSheetList'
import { ActionSheetRenderer } from '../../src/components/ActionSheetRenderer'
import { BottomSheetModal } from '../../src/components/BottomSheetModal'
import { Text } from '../../src/components/basic/Text'
import { CascadePicker } from '../../src/components/CascadePicker'
import { PillButton } from '../../src/components/PillButton'
import { SafeAreaFooter, SafeAreaOverlay } from '../../src/components/SafeAreaOverlay'
import { SheetHandle } from '../../src/components/SheetHandle'
import { t } from '../../src/i18n/KeyedI18n'
import { getPickAreaSource, getPickDateSource } from '../../src/services/pickerSources'
import { Example, report, styles } from './Example'
import { OnKitScreen, Openables } from './Openable'

const rows = () => [
  { title: t('voiceCreate.text.upload_audio_files') },
  { title: t('voiceCreate.title.upload_video_record_screen'), subtitle: t('common.text.loading') },
  { title: t('common.text.join'), subtitle: t('common.text.unknown_error_please_try_again'), disabled: true },
  { title: t('common.title.cancel'), textStyle: { color: '#FA5151' } },
]

type Picker = ComponentProps<typeof CascadePicker>

function Picking({ name, ...picker }: Picker & { name: string }) {
  const [show, setShow] = useState(false)
  const [chosen, choose] = useState(picker.pickerSelectedData)
  return (
    <>
      <PillButton title={name} debounce={0} onPress={() => setShow(true)} />
      <CascadePicker
        {...picker}
        show={show}
        titleText={name}
        pickerSelectedData={chosen}
        pickerCancel={() => setShow(false)}
        pickerConfirm={selection => {
          report(selection.join(', '))
          choose(selection)
          setShow(false)
        }}
      />
    </>
  )
}

function Flagged() {
  const [isVisible, setVisible] = useState(false)
  return (
    <Example name="BottomSheetModal: comes and goes with a flag">
      <PillButton title="BottomSheetModal" debounce={0} onPress={() => setVisible(true)} />
      <BottomSheetModal
        isVisible={isVisible}
        onBackdropPress={() => setVisible(false)}
        onModalHide={() => report('BottomSheetModal has gone')}
      >
        <View style={own.panel}>
          <SheetHandle />
          <Text style={own.white}>{t('common.title.reminder')}</Text>
        </View>
      </BottomSheetModal>
    </Example>
  )
}

export function SheetsKit() {
  return (
    <OnKitScreen>
      <Example name="Sheets">
        <Openables
          things={{
            ActionSheetList: close => (
              <ActionSheetList
                data={rows()}
                onPress={item => close(item.title)()}
                onClose={close('closed')}
              />
            ),
            'Long list': close => (
              <ActionSheetList
                data={Array.from({ length: 30 }, (_, index) => ({ title: `${index + 1}` }))}
                onPress={item => close(item.title)()}
                onClose={close('closed')}
              />
            ),
            'Square, without lines': close => (
              <ActionSheetList
                data={rows().slice(0, 2)}
                radiusTop={false}
                divider={false}
                onPress={item => close(item.title)()}
                onClose={close('closed')}
              />
            ),
            renderActionSheet: close =>
              ActionSheetRenderer.renderActionSheet(
                rows().map(({ title }) => title),
                title => close(title)(),
                close('cancelled'),
              ),
          }}
        />
      </Example>
      <Flagged />
      <Example name="CascadePicker" style={styles.row}>
        <Picking name="Place" columns={3} pickerData={getPickAreaSource()} />
        <Picking
          name="Day"
          columns={3}
          pickerData={getPickDateSource(80)}
          pickerSelectedData={['2001', '2', '28']}
        />
        <Picking name="One" pickerData={['A', 'B', 'C']} pickerSelectedData={['B']} />
      </Example>
      <Example name="SafeAreaOverlay and SafeAreaFooter" style={own.screen}>
        <SafeAreaFooter style={own.footer}>
          <Text style={own.white}>SafeAreaFooter</Text>
        </SafeAreaFooter>
        <SafeAreaOverlay includeAndroidInsets contentStyle={own.outline}>
          <Text style={own.white}>SafeAreaOverlay</Text>
        </SafeAreaOverlay>
      </Example>
    </OnKitScreen>
  )
}

const own = StyleSheet.create({
  panel: { height: 240, borderTopLeftRadius: 20, borderTopRightRadius: 20, backgroundColor: '#282841' },
  white: { textAlign: 'center', color: 'white' },
  screen: { height: 260, justifyContent: 'flex-end', backgroundColor: '#0D0917' },
  footer: { backgroundColor: '#5B43D6' },
  outline: { borderWidth: 1, borderColor: '#FFDA84' },
})
