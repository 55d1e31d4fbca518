import { View } from 'react-native'
import type { TextInput } from '../../../components/basic/TextInput'
import { DarkField } from '../../../components/inputs/DarkField'
import { TitledPage } from '../../../components/TitledPage'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { BadgeRename } from './BadgeRename'

/** Milliseconds until the page's opening animation has ended; the keyboard would make it stutter. */
const FOCUS_DELAY = 300

export class TolviDeviceRenamePage extends basePage<Screens['TolviDeviceRenamePage']> {
  static override pageName = 'TolviDeviceRenamePage'
  static override options = { eventTitle: '设备命名' }

  readonly #vm = this.retainStore(() => new BadgeRename({ ...this.props, close: this.handlerBack }))
  #input: TextInput | null = null

  override start() {
    const life = new Scope()
    life.after(FOCUS_DELAY, () => this.#input?.focus())
    return life.end
  }

  _render() {
    const { name, maxLength, canSave, onChangeName, onSave } = this.#vm
    const title = t('chat.device_rename.title')
    return (
      <TitledPage
        title={title}
        action={t('roleCreate.btn.save_draft')}
        onAction={onSave}
        bar={{ btnTextStyle: [styles.save, !canSave && styles.off] }}
      >
        {() => (
          <View style={styles.content}>
            <DarkField
              inputRef={input => {
                this.#input = input
              }}
              label={title}
              value={name}
              maxLength={maxLength}
              placeholder={t('tolviDeviceRename.placeholder.please_name_this_device')}
              returnKeyType="done"
              onChangeText={onChangeName}
              onSubmitEditing={onSave}
            />
          </View>
        )}
      </TitledPage>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingTop: W(24), paddingHorizontal: W(42) },
  save: { color: Palette.text },
  off: { opacity: 0.5 },
}))
