import { View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { DarkField } from '../../../components/inputs/DarkField'
import { FormScroll } from '../../../components/keyboard/FormScroll'
import { TitledPage } from '../../../components/TitledPage'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { TopicList } from './TopicList'

/** Edits a list of short texts for a role. Only the save button applies the changes. */
export class CustomTopicPage extends basePage<Partial<Screens['CustomTopicPage']>> {
  static override pageName = 'CustomTopicPage'
  static override options = { eventTitle: '自定义话题' }

  readonly #topics = this.attachStore(new TopicList(this.props))

  #save = () => {
    this.props.saveCallback?.(this.#topics.written)
    Router.closeScreen(this.props.componentId)
  }

  _render() {
    const { alert, list, onAdd, onDel, onInputChanged } = this.#topics
    return (
      <TitledPage
        title={this.props.title ?? ''}
        action={t('roleCreate.btn.save_draft')}
        onAction={this.#save}
        over={<ScreenAlertView alert={alert} />}
      >
        {({ insets }) => (
          <FormScroll room={insets.bottom + W(40)} contentContainerStyle={styles.content}>
            {list.map((topic, index) => {
              const name = t('customTopic.text.topic_index', { values: { index: index + 1 } })
              return (
                <View key={index} style={styles.topic}>
                  <View style={styles.head}>
                    <Text style={styles.name}>{name}</Text>
                    {list.length > 1 && (
                      <DebounceButton
                        accessibilityLabel={`${t('home.list.menu.delete')}, ${name}`}
                        activeOpacity={0.7}
                        hitSlop={W(20)}
                        onPress={() => onDel(index)}
                      >
                        <Text style={styles.delete}>{t('home.list.menu.delete')}</Text>
                      </DebounceButton>
                    )}
                  </View>
                  <DarkField
                    isLabelHidden
                    testID={`topic-${index}`}
                    label={name}
                    value={topic}
                    placeholder={t('customTopic.placeholder.describe_the_topic')}
                    returnKeyType="done"
                    onChangeText={text => onInputChanged(index, text)}
                  />
                </View>
              )
            })}
            <DebounceButton testID="topic-add" activeOpacity={0.7} style={styles.add} onPress={onAdd}>
              <Text style={styles.name}>{t('customTopic.text.add_new_topic')}</Text>
            </DebounceButton>
          </FormScroll>
        )}
      </TitledPage>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42) },
  topic: { marginTop: W(32) },
  head: { marginBottom: W(12), flexDirection: 'row', justifyContent: 'space-between' },
  name: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
  delete: { fontSize: W(26), lineHeight: W(40), color: Palette.danger },
  add: {
    height: W(90),
    marginTop: W(44),
    borderRadius: W(45),
    borderWidth: 1,
    borderStyle: 'dashed',
    alignItems: 'center',
    justifyContent: 'center',
    borderColor: alpha(Palette.light, 0.5),
  },
}))
