/*
 * Opens the app's sheets, pickers and notices one by one and shows the safe-area and progress
 * parts in place. Most of the sheets are mounted by `Openables` while chosen and go away when the
 * handler from `close` runs; `Picking` and `Flagged` instead keep theirs mounted and drive them by
 * a flag, which is the other way the app's modals can be used. Sheets that hide themselves by a
 * ref, such as the one in `Writing`, must finish through `hide` and only then let go of their
 * owner. Results go to `report`, so nothing is bought, and no setting changes.
 */
import { type ComponentProps, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Text } from '../../src/components/basic/Text'
import { PillButton } from '../../src/components/buttons/PillButton'
import { DownloadFileModal } from '../../src/components/dialogs/DownloadFileModal'
import { ImageAlertModal } from '../../src/components/dialogs/ImageAlertModal'
import { CountedTextInput } from '../../src/components/inputs/CountedTextInput'
import { KeyboardSpacer } from '../../src/components/keyboard/KeyboardSpacer'
import { useKeyboardHeight } from '../../src/components/keyboard/useKeyboardHeight'
import { ProgressRing } from '../../src/components/ProgressRing'
import { PropPurchaseConfirmModal } from '../../src/components/props/PropPurchaseConfirmModal'
import { PropPurchaseSuccessModal } from '../../src/components/props/PropPurchaseSuccessModal'
import { NavigationBarInsetView } from '../../src/components/safeArea/NavigationBarInsetView'
import { SafeAreaFooter, SafeAreaOverlay } from '../../src/components/safeArea/SafeAreaOverlay'
import { ActionSheetList } from '../../src/components/sheets/ActionSheetList'
import { ActionSheetRenderer } from '../../src/components/sheets/ActionSheetRenderer'
import { BaseActionSheet } from '../../src/components/sheets/BaseActionSheet'
import { BottomSheetModal } from '../../src/components/sheets/BottomSheetModal'
import { CascadePicker } from '../../src/components/sheets/CascadePicker'
import { LanguageSelectorSheet } from '../../src/components/sheets/LanguageSelectorSheet'
import { PaymentMethodSheet } from '../../src/components/sheets/PaymentMethodSheet'
import { SheetHandle } from '../../src/components/sheets/SheetHandle'
import { KeyedI18n, t } from '../../src/i18n/KeyedI18n'
import { LanguageKey } from '../../src/i18n/texts'
import { Res } from '../../src/look/Res'
import { PrivacyTopDialog } from '../../src/modals/PrivacyTopDialog'
import type { BaseModalHandle } from '../../src/navigation/BaseModal'
import { getPickAreaSourceByCountryTree, getPickDateSource } from '../../src/services/pickers/pickerSources'
import { Example, report, styles } from './Example'
import { OnKitScreen, Openables } from './Openables'

/**
 * A function and not a constant, so that `t` runs when a sheet is drawn and not when the module
 * loads. The rows differ on purpose: a plain one, one with a subtitle, a disabled one and one in
 * its own colour.
 */
const rows = () => [
  { title: t('voiceCreate.text.upload_audio_files') },
  { title: t('voiceCreate.title.upload_video_record_screen'), subtitle: t('common.text.loading') },
  { title: t('common.text.join'), subtitle: t('common.text.unknown_error_please_try_again'), disabled: true },
  { title: t('common.title.cancel'), textStyle: { color: '#FA5151' } },
]

/** A sheet with a text field, which moves above the keyboard itself. */
function Writing({ onClose }: { onClose: () => void }) {
  // Gives access to the sheet's `hide`, which the button and the backdrop both use through
  // `close`.
  const sheet = useRef<BaseModalHandle>(null)
  // Goes to the sheet and also sets the spacer under the button. With no keyboard the height is 0,
  // so `|| 14` leaves a small gap instead; in landscape the spacer is left out.
  const keyboardHeight = useKeyboardHeight()
  const [text, setText] = useState('')
  // `onClose` is handed to `hide` and not called beside it, because it makes `Openables` unmount
  // the sheet at once, which would leave `hide` nothing to work on.
  const close = () => sheet.current?.hide(onClose)
  return (
    <BaseActionSheet
      ref={sheet}
      scrollable
      scaleContent
      keyboardHeight={keyboardHeight}
      surfaceStyle={own.writing}
      onBackdropPress={close}
    >
      {({ landscape }) => (
        <View style={{ padding: 20 }}>
          <CountedTextInput value={text} onChangeText={setText} />
          <PillButton title={t('common.btn.ok')} containerStyle={own.gap} onPress={close} />
          {!landscape && <KeyboardSpacer height={keyboardHeight || 14} />}
        </View>
      )}
    </BaseActionSheet>
  )
}

/**
 * Derived from the component, so the examples follow its props when these change.
 */
type Picker = ComponentProps<typeof CascadePicker>

/**
 * The incoming props are spread first, so the state kept here wins over them: `pickerSelectedData`
 * from outside is only the first selection, and the later ones come from `chosen`. `name` is taken
 * out, since it serves as button text and title.
 */
function Picking({ name, ...picker }: Picker & { name: string }) {
  const [show, setShow] = useState(false)
  // Undefined for "Place", which passes no selection. Cancelling doesn't touch it, so the picker
  // opens again on what was last confirmed.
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
          // The selection is a list with one entry per column; the day chosen at the start would
          // read "2001, 2, 28".
          report(selection.join(', '))
          choose(selection)
          setShow(false)
        }}
      />
    </>
  )
}

/**
 * The modal stays in the tree while hidden, so it is still there to call `onModalHide` after the
 * flag has dropped. Under `Openables` it would be unmounted together with the flag.
 */
function Flagged() {
  const [isVisible, setVisible] = useState(false)
  return (
    <Example name="BottomSheetModal: comes and goes with a flag" style={styles.row}>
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

/**
 * The keys of `things` are both button titles and the prefix of what is reported. Two entries are
 * odd on purpose. "Still wanted after it has closed" never calls `close`, so its owner goes on
 * rendering the sheet after the sheet has closed itself. "That can’t be drawn" puts a plain object
 * where text belongs, which React refuses to render, so it shows what happens when the content of
 * a sheet throws.
 */
export function SheetsKit() {
  return (
    <OnKitScreen>
      <Example name="Sheets">
        <Openables
          things={{
            // `onPress` gets the whole item, so its title is passed to `close` and the resulting
            // handler called at once; `onClose` can take the handler as it is. Pressing "Cancel"
            // therefore reports the row's title, whereas dismissing the sheet reports "closed".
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
            // Offers the values of `LanguageKey` with the current language marked. Choosing one
            // only reports it and closes the sheet; the language itself isn't switched here.
            Languages: close => (
              <LanguageSelectorSheet
                selectedLanguage={KeyedI18n.language}
                supportedLanguages={Object.values(LanguageKey)}
                onSelect={language => close(language)()}
                onClose={close('closed')}
              />
            ),
            'With a field': close => <Writing onClose={close('closed')} />,
            'Above the navigation bar': close => (
              <BaseActionSheet
                avoidNavigationBar
                navigationBarBackgroundColor="#0D0917"
                surfaceStyle={own.writing}
                onBackdropPress={close('closed at once')}
              >
                <Text style={[own.white, { padding: 60 }]}>{t('common.title.reminder')}</Text>
              </BaseActionSheet>
            ),
            'Still wanted after it has closed': () => (
              <ActionSheetList data={rows()} onClose={() => report('Still wanted: closed')} />
            ),
            'That can’t be drawn': close => (
              <BaseActionSheet onBackdropPress={close('closed')}>
                <Text style={null as never as []}>{{} as never}</Text>
              </BaseActionSheet>
            ),
            // Called as a function whose result is rendered, not used as a component. It takes
            // bare titles, so the subtitles, the colour and the disabled state from `rows` are
            // dropped.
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
        <Picking name="Place" columns={3} pickerData={getPickAreaSourceByCountryTree()} />
        <Picking
          name="Day"
          columns={3}
          pickerData={getPickDateSource(80)}
          pickerSelectedData={['2001', '2', '28']}
        />
        <Picking name="One" pickerData={['A', 'B', 'C']} pickerSelectedData={['B']} />
      </Example>
      <Example name="ProgressRing" style={styles.row}>
        {[0, 0.1, 0.5, 0.8, 1].map(part => (
          <ProgressRing key={part} part={part} size={44} width={5} />
        ))}
      </Example>
      <Example name="Notices">
        <Openables
          things={{
            // `visible` is constantly true, as in the notices after it: they disappear because
            // `close` unmounts them, not because the flag changes.
            ImageAlertModal: close => (
              <ImageAlertModal visible imageSource={Res.icon.empty_common} onClose={close('closed')} />
            ),
            'ImageAlertModal, without its picture': close => (
              <ImageAlertModal visible imageSource={{ uri: '/nothing.png' }} onClose={close('closed')} />
            ),
            // Without any script on the page the optional chain gives undefined, and the dialog
            // gets no file, much like in the example after this one.
            DownloadFileModal: close => (
              <DownloadFileModal
                visible
                title={t('common.text.loading')}
                // Any large file: the download has to last long enough to be seen.
                fileUrl={document.scripts[0]?.src}
                onClose={close('closed')}
              />
            ),
            'DownloadFileModal, without a file': close => (
              <DownloadFileModal
                visible
                title={t('common.text.loading')}
                content={t('chat.remove_role.message')}
                onClose={close('closed')}
              />
            ),
            // The confirmed method arrives as an object; its `type` becomes the reported word.
            PaymentMethodSheet: close => (
              <PaymentMethodSheet
                isVisible
                priceStr="USD 4.99"
                description="550"
                onCancel={close('cancelled')}
                onConfirm={({ type }) => close(type)()}
              />
            ),
            // Both handlers come ready from `close`, so confirming only reports "bought" and
            // unmounts the dialog.
            PropPurchaseConfirmModal: close => (
              <PropPurchaseConfirmModal
                visible
                propData={{ price: 60, periodUnit: 3 }}
                onCancel={close('cancelled')}
                onConfirm={close('bought')}
              />
            ),
            // Follows the confirmation as an entry of its own; confirming a purchase above doesn't
            // lead here.
            PropPurchaseSuccessModal: close => <PropPurchaseSuccessModal visible onClose={close('closed')} />,
            'PrivacyTopDialog, until the page is loaded anew': () => (
              <PrivacyTopDialog
                image={Res.icon.pmsTakePhoto}
                permName="相机权限使用说明"
                permDesc="打开相机拍照为您提供扫码、更换头像服务"
              />
            ),
          }}
        />
      </Example>
      <Example name="SafeAreaOverlay and SafeAreaFooter" style={own.screen}>
        <SafeAreaFooter style={own.footer}>
          <Text style={own.white}>SafeAreaFooter</Text>
        </SafeAreaFooter>
        <SafeAreaOverlay includeAndroidInsets contentStyle={own.outline}>
          <Text style={own.white}>SafeAreaOverlay</Text>
        </SafeAreaOverlay>
      </Example>
      <Example name="NavigationBarInsetView" style={own.bar}>
        <NavigationBarInsetView style={own.footer}>
          <Text style={own.white}>NavigationBarInsetView</Text>
        </NavigationBarInsetView>
      </Example>
    </OnKitScreen>
  )
}

const own = StyleSheet.create({
  writing: { borderTopLeftRadius: 20, borderTopRightRadius: 20, backgroundColor: '#282841' },
  gap: { marginTop: 16 },
  panel: { height: 240, borderTopLeftRadius: 20, borderTopRightRadius: 20, backgroundColor: '#282841' },
  white: { textAlign: 'center', color: 'white' },
  screen: { height: 260, justifyContent: 'flex-end', backgroundColor: '#0D0917' },
  bar: { backgroundColor: '#0D0917' },
  footer: { backgroundColor: '#5B43D6' },
  outline: { borderWidth: 1, borderColor: '#FFDA84' },
})
