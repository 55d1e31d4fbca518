import { EmptyView } from '../../../components/EmptyView'
import { RoleCard } from '../../../components/roles/RoleCard'
import { RoleGrid } from '../../../components/roles/RoleGrid'
import { TitledPage } from '../../../components/TitledPage'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import { RoleHistoryVM } from './RoleHistoryVM'

/** Roles that the user has used before. */
export class RoleHistoryPage extends basePage {
  static override pageName = 'RoleHistoryPage'
  static override options = { eventTitle: '历史角色' }

  readonly #vm = this.attachStore(new RoleHistoryVM())

  _render() {
    const { list, onRoleCardPress } = this.#vm
    return (
      <TitledPage title={t('roleHistory.title.character_history')} ground={{ userTopLeftLightStyle: true }}>
        {({ insets, contentWidth }) => (
          <RoleGrid
            list={list}
            width={contentWidth}
            bottomInset={insets.bottom}
            sideInset={insets.left}
            empty={<EmptyView type="role" factor={0.35} onPress={() => Router.gotoPage('MyWorkPage')} />}
            renderCard={(role, size) => (
              <RoleCard
                testID={`role-${role.id}`}
                role={role}
                size={size}
                onPress={() => background(onRoleCardPress(role), 'open the role')}
              />
            )}
          />
        )}
      </TitledPage>
    )
  }
}
