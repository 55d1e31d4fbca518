import { Image, ScrollView } from 'react-native'
import copyIcon from '../../../assets/common/icon_copy_id.png'
import moreIcon from '../../../assets/common/icon_dots.png'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { EditNameModal } from '../../../components/dialogs/EditNameModal'
import { ListCard } from '../../../components/lists/ListCard'
import { ListRow } from '../../../components/lists/ListRow'
import { listContent } from '../../../components/lists/listContent'
import { ActionSheetList } from '../../../components/sheets/ActionSheetList'
import { TitledPage } from '../../../components/TitledPage'
import { WWImage } from '../../../components/WWImage'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import { SignOutButton } from '../SignOutButton'
import { AccountInfoVM, UNKNOWN } from './AccountInfoVM'

/** The user's profile and account data. */
export class AccountInfoPage extends basePage {
  static override pageName = 'AccountInfoPage'
  static override options = { eventTitle: '账号信息' }

  readonly #vm = new AccountInfoVM()
  readonly #account = this.attachStore(this.#vm.account)

  _render() {
    const vm = this.#vm
    return (
      <TitledPage
        title={t('accountInfo.title')}
        bar={{
          menuNodes: (
            <DebounceButton
              testID="more"
              accessibilityLabel={t('accountInfo.btn.more')}
              onPress={() => vm.show('more')}
            >
              <Image source={moreIcon} style={styles.more} />
            </DebounceButton>
          ),
        }}
        dock={<SignOutButton account={this.#account} title={t('accountInfo.btn.logout')} />}
        over={this.#overlays()}
      >
        {({ room }) => (
          <ScrollView
            showsVerticalScrollIndicator={false}
            contentContainerStyle={[listContent(), { paddingBottom: room }]}
          >
            {this.#rows()}
          </ScrollView>
        )}
      </TitledPage>
    )
  }

  #rows() {
    const vm = this.#vm
    const { isGlobal, requiresRealNameAuth } = MarketConfig
    const { avatar } = vm.account.userInfo
    return (
      <ListCard>
        <ListRow
          testID="display-id"
          title={t('accountInfo.field.account_id')}
          value={vm.displayId || UNKNOWN}
          isArrowless
          mark={vm.displayId ? copyIcon : undefined}
          onPress={vm.displayId ? () => background(vm.copyDisplayId(), 'copy the id') : undefined}
        />
        <ListRow
          testID="login-account"
          title={t(isGlobal ? 'accountInfo.field.login_email' : 'accountInfo.field.login_mobile')}
          value={vm.loginAccount || UNKNOWN}
          onPress={isGlobal ? () => Router.gotoPage('LoginMethodsPage') : undefined}
        />
        <ListRow testID="avatar" title={t('accountInfo.field.avatar')} onPress={() => vm.show('avatar')}>
          <WWImage
            source={avatar ? { uri: String(avatar) } : undefined}
            imageType="default"
            isRound
            style={styles.avatar}
          />
        </ListRow>
        <ListRow
          testID="nickname"
          title={t('accountInfo.field.nickname')}
          value={vm.name}
          onPress={() => background(vm.editName(), 'edit the name')}
        />
        {requiresRealNameAuth && (
          <ListRow
            testID="real-name"
            title={t('identitySelect.alert.realname_title')}
            value={vm.realNameText}
            onPress={() => Router.gotoPage('IdentifyPage')}
          />
        )}
        <ListRow
          testID="identity"
          title={t('accountInfo.field.identity')}
          value={vm.identityText}
          onPress={() => Router.gotoPage('IdentitySelectPage')}
        />
      </ListCard>
    )
  }

  #overlays() {
    const vm = this.#vm
    const cancel = { title: t('common.title.cancel'), isApart: true, choose: () => {} }
    const sheets = {
      avatar: [
        {
          title: t('chat.album.btn.take_photo'),
          choose: () => background(vm.changeAvatar('camera'), 'change the avatar'),
        },
        {
          title: t('roleCreate.actionsheet.pick_album'),
          choose: () => background(vm.changeAvatar('album'), 'change the avatar'),
        },
        cancel,
      ],
      more: [
        {
          title: t('accountInfo.sheet.close_account'),
          // Both pages verify the user by a code before they open the deletion page.
          choose: () =>
            MarketConfig.isGlobal
              ? Router.gotoPage('EmailAccountPage', { mode: 'delUser' })
              : Router.gotoPage('VerifyPage', { sendType: 'delUser' }),
        },
        cancel,
      ],
    }
    return (
      <>
        {vm.sheet && (
          <ActionSheetList
            data={sheets[vm.sheet]}
            onPress={({ choose }) => {
              vm.show()
              choose()
            }}
            onClose={() => vm.show()}
          />
        )}
        {vm.editedName !== undefined && (
          <EditNameModal
            autoFocus
            name={vm.editedName}
            onConfirm={name => background(vm.changeName(name), 'change the name')}
            onClose={vm.stopEditingName}
          />
        )}
      </>
    )
  }
}

const styles = responsiveStyles(() => ({
  more: { width: W(44), height: W(44) },
  avatar: { width: W(88), height: W(88), backgroundColor: Palette.card },
}))
