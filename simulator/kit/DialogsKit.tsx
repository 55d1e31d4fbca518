/*
 * Shows the app's dialogs in two ways: opened over the whole screen from a list, or mounted inside
 * a box on the page. In both, a dialog is given handlers made by a close function, each with a
 * word for what happened. In a box, such a handler reports the word and replaces the dialog with a
 * button that opens it again. The texts come from a few translated strings, repeated where a
 * dialog needs a long one.
 */
import { type ReactNode, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Text } from '../../src/components/basic/Text'
import { PillButton } from '../../src/components/buttons/PillButton'
import { AlertDialog } from '../../src/components/dialogs/AlertDialog'
import { BoldTextAlert } from '../../src/components/dialogs/BoldTextAlert'
import { ConfirmDialog } from '../../src/components/dialogs/ConfirmDialog'
import { NoticeAlert } from '../../src/components/dialogs/NoticeAlert'
import { NoticeDialog } from '../../src/components/dialogs/NoticeDialog'
import { SectionCard } from '../../src/components/SectionCard'
import { t } from '../../src/i18n/KeyedI18n'
import { Res } from '../../src/look/Res'
import { GlobalMessageModal } from '../../src/modals/GlobalMessageModal'
import { MessageModal } from '../../src/modals/MessageModal'
import { Example, report } from './Example'
import { OnKitScreen, Openables } from './Openables'

/** Mounts a dialog, and offers to open it again after it has closed. */
function Stage({
  name,
  height = 390,
  children,
}: {
  /**
   * Heads the example and begins each report, as in "AlertDialog: confirmed".
   */
  name: string
  height?: number
  /**
   * A function and not plain nodes, because the dialog needs close from this component. The stages
   * of MessageModal and GlobalMessageModal ignore it, so those two stay mounted and never show the
   * "Open" button.
   */
  children: (close: (what: string) => () => void) => ReactNode
}) {
  const [isOpen, setOpen] = useState(true)
  // Works in two steps: close('confirmed') runs during rendering and only returns a handler;
  // reporting and closing wait until the dialog calls it. Passing close itself as a handler would
  // do neither.
  const close = (what: string) => () => {
    report(`${name}: ${what}`)
    setOpen(false)
  }
  // Closing unmounts the dialog, so opening it again starts with fresh state. The height stays the
  // same in between, and what follows on the page doesn't jump.
  return (
    <Example name={name} style={[own.stage, { height }]}>
      {isOpen ? children(close) : <PillButton title="Open" onPress={() => setOpen(true)} />}
    </Example>
  )
}

/**
 * Reports without closing, so the stage keeps the ConfirmDialog after a confirmation, and further
 * ones raise the count. Only onClose takes it away.
 */
const busy = () => report('ConfirmDialog: at work')

export function DialogsKit() {
  const title = t('common.title.reminder')
  // Also the source of the bold texts below: it is split at spaces and both kinds of comma, and
  // the first two pieces are used. A message without any of these signs yields a single piece, the
  // whole message.
  const message = t('chat.remove_role.message')
  // Twelve copies with spaces between them. fill is needed, as joining an empty Array(12) would
  // give only spaces. "Long message" repeats this five times, which makes 60 copies, and
  // BoldTextAlert takes the first 500 characters.
  const long = Array(12).fill(message).join(' ')
  return (
    <>
      <Example name="Over the whole screen">
        <OnKitScreen>
          <Openables
            things={{
              // Here close is supplied by Openables and not by Stage. The property names, such as
              // "Long message", tell the entries apart, so each must be unique.
              Alert: close => (
                <AlertDialog
                  title={title}
                  message={message}
                  onConfirm={close('confirmed')}
                  onClose={close('closed')}
                  onCancel={close('cancelled')}
                />
              ),
              // The handlers are listed in the order of the titles: 'first' stands beside the
              // cancel title, 'second' beside the OK title. Keep both arrays in step when adding a
              // button.
              Message: close => (
                <MessageModal
                  title={title}
                  message={message}
                  buttonTitles={[t('common.title.cancel'), t('common.btn.ok')]}
                  onButtonClicks={[close('first'), close('second')]}
                  onClose={close('closed')}
                />
              ),
              'Long message': close => (
                <GlobalMessageModal
                  outsideCancel
                  title={title}
                  message={Array(5).fill(long).join(' ')}
                  buttons={[
                    { title: t('common.title.cancel') },
                    { title: t('common.btn.ok'), onPress: close('confirmed') },
                  ]}
                />
              ),
              'Forced message': close => (
                <MessageModal
                  allowActionDismiss={false}
                  showCloseBtn={false}
                  title={title}
                  message={message}
                  buttonTitles={[t('common.btn.ok')]}
                  onButtonClicks={[() => report('Forced message: pressed')]}
                  onClose={close('closed')}
                />
              ),
            }}
          />
        </OnKitScreen>
      </Example>
      <Stage name="AlertDialog">
        {close => (
          <AlertDialog
            title={title}
            message={`${message} 30 / 60`}
            messageRegex="\d+"
            messageHighlightColor="#7D60FF"
            onConfirm={close('confirmed')}
            onClose={close('closed')}
          />
        )}
      </Stage>
      <Stage name="ConfirmDialog">
        {close => (
          <ConfirmDialog title={title} message={message} onConfirm={busy} onClose={close('closed')} />
        )}
      </Stage>
      <Stage name="ConfirmDialog, at work">
        {close => (
          <ConfirmDialog loading title={title} message={message} onConfirm={busy} onClose={close('closed')} />
        )}
      </Stage>
      <Stage name="NoticeAlert, with a picture" height={460}>
        {close => (
          <NoticeAlert
            title={title}
            icon={Res.icon.warnning}
            message={message}
            confirmLight
            onClose={close('closed')}
          />
        )}
      </Stage>
      <Stage name="NoticeAlert, long" height={560}>
        {close => <NoticeAlert title={title} message={long} messageAlign="left" onClose={close('closed')} />}
      </Stage>
      <Stage name="BoldTextAlert" height={600}>
        {close => (
          <BoldTextAlert
            title={title}
            message={long.slice(0, 500)}
            boldTexts={message.split(/[ ,，]/).slice(0, 2)}
            onClose={close('closed')}
          />
        )}
      </Stage>
      <Stage name="NoticeDialog">
        {close => (
          <NoticeDialog
            showCloseBtn
            title={t('loginModal.title.user_agreement_and_privacy_policy')}
            message={message}
            onConfirm={close('confirmed')}
            onClose={close('closed')}
          />
        )}
      </Stage>
      <Stage name="MessageModal" height={400}>
        {() => (
          <MessageModal
            title={title}
            subTitle={t('common.text.loading')}
            message={message}
            buttonTitles={[t('common.title.cancel'), t('common.btn.ok')]}
            onButtonClicks={[]}
          />
        )}
      </Stage>
      <Stage name="GlobalMessageModal" height={420}>
        {() => (
          <GlobalMessageModal
            showCloseIcon
            alertIcon={Res.icon.warnning}
            title={title}
            message={message}
            buttons={['1', '2', '3'].map(number => ({ title: number }))}
          />
        )}
      </Stage>
      <Example name="SectionCard">
        <SectionCard opacity styles={own.card} title="暂无记录" subTitle="暂无道具">
          <Text style={own.white}>{message}</Text>
        </SectionCard>
        <View style={{ height: 10 }} />
        <SectionCard row styles={own.card}>
          <Text>{message}</Text>
        </SectionCard>
      </Example>
    </>
  )
}

/**
 * "stage" clips what reaches beyond its rounded corners and centres the dialog vertically. It has
 * no height of its own; Stage adds that from its prop, 390 unless an example asks for more.
 */
const own = StyleSheet.create({
  stage: { borderRadius: 16, overflow: 'hidden', justifyContent: 'center', backgroundColor: '#5B43D6' },
  card: { padding: 12 },
  white: { color: 'white' },
})
