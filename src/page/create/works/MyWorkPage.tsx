import { View } from 'react-native'
import { MainButton } from '../../../components/buttons/MainButton'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { EmptyView } from '../../../components/EmptyView'
import { PagedRows } from '../../../components/lists/PagedRows'
import { TextTabs } from '../../../components/lists/TextTabs'
import { TitledPage } from '../../../components/TitledPage'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { basePage } from '../../../navigation/basePage'
import { PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { canBeDeleted } from '../../../services/roles/works'
import { MyWorkItem } from './MyWorkItem'
import { MyWorkVM, TABS } from './MyWorkVM'

/** The user's own roles and drafts, and the way to create more. */
export class MyWorkPage extends basePage {
  static override pageName = 'MyWorkPage'
  static override options = { eventTitle: '我的作品' }

  readonly #vm = this.attachStore(new MyWorkVM())

  override hardwareBackPress() {
    return this.#vm.rowSelection.leave()
  }

  _render() {
    const vm = this.#vm
    const { works, rowSelection, alert } = vm
    const hasRows = works.rows.length > 0
    return (
      <TitledPage
        title={t('square.card.label.my_work')}
        action={
          hasRows ? t(`myWork.text.${rowSelection.isOn ? 'exit_management' : 'management'}`) : undefined
        }
        onAction={rowSelection.toggle}
        dock={hasRows && this.#button()}
        over={<ScreenAlertView alert={alert} />}
      >
        {({ insets, room }) => (
          <>
            <TextTabs
              tabs={TABS.map(({ title, status }) => ({ title: FitStr(title), value: status }))}
              selected={vm.status}
              onTab={vm.onTab}
            />
            <PagedRows
              // Each tab starts at the top.
              key={vm.status}
              list={works}
              extraData={[rowSelection.isOn, rowSelection.rows, vm.hiddenNames]}
              room={room || insets.bottom}
              renderRow={work => (
                <MyWorkItem
                  data={work}
                  isNameHidden={vm.hiddenNames.includes(work.characterName)}
                  isEdit={rowSelection.isOn}
                  selected={rowSelection.has(work)}
                  selectable={canBeDeleted(work)}
                  onPress={() => vm.onWork(work)}
                />
              )}
              empty={this.#nothing()}
            />
          </>
        )}
      </TitledPage>
    )
  }

  #nothing = () => (
    <EmptyView type="works" factor={0.35}>
      {this.#vm.status === PublishStatus.All && (
        <View style={styles.create}>
          <MainButton
            testID="create-first"
            title={t('square.title_bar.create_role')}
            onPress={() => this.#vm.onCreate('quick')}
          />
        </View>
      )}
    </EmptyView>
  )

  #button() {
    const { rowSelection, selected, onDel, onCreate } = this.#vm
    return rowSelection.isOn ? (
      <MainButton
        isDanger
        testID="works-delete"
        title={t('myWork.title.delete_selected_role')}
        isDisabled={!selected.length}
        onPress={onDel}
      />
    ) : (
      <MainButton
        testID="works-create"
        title={t('square.title_bar.create_role')}
        onPress={() => onCreate('expert')}
      />
    )
  }
}

const styles = responsiveStyles(() => ({
  create: { minWidth: W(320), marginTop: W(64) },
}))
