import { ActivityIndicator, FlatList, View } from 'react-native'
import { ProductAnalytics } from '../../analytics/ProductAnalytics'
import { Text } from '../../components/basic/Text'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { GradientButton } from '../../components/buttons/GradientButton'
import { PillButton } from '../../components/buttons/PillButton'
import { EmptyView } from '../../components/EmptyView'
import { PageBackground } from '../../components/PageBackground'
import { SafeAreaLayout } from '../../components/safeArea/SafeAreaLayout'
import { sameId } from '../../core/ids'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { isAndroid } from '../../native/platform'
import { LinearGradient } from '../../native/views/LinearGradient'
import { basePage } from '../../navigation/basePage'
import type { Screens } from '../../navigation/Screens'
import type { PageOptions } from '../../navigation/toolkit/PageOptions'
import { GiftRoleCard } from './GiftRoleCard'
import { NewCustomerGiftVM } from './NewCustomerGiftVM'

/** Lets new customers choose a free role after their first sign-in. The page can't be left without a choice. */
export class NewCustomerGiftPage extends basePage<Screens['NewCustomerGiftPage']> {
  static override pageName = 'NewCustomerGiftPage'
  static override options: PageOptions = { popGesture: false, eventTitle: '新客见面礼' }

  readonly #vm = this.retainStore(() => new NewCustomerGiftVM(this.props, this.handlerBack))

  override componentDidAppear() {
    super.componentDidAppear()
    ProductAnalytics.track('role_selection_shown', { entryPoint: 'role' })
  }

  _render() {
    return (
      <PageBackground roleSetStyle>
        <SafeAreaLayout>
          {({ insets, contentWidth }) => {
            const top = isAndroid ? this.getNavigationStatusBarHeight() + W(30) : insets.top + 30
            return (
              <>
                <Text role="heading" style={[styles.title, { marginTop: top }]}>
                  {t('newCustomerGift.title.new_guest_greeting_gift')}
                </Text>
                <Text style={styles.subtitle}>{t('newCustomerGift.text.you_can_choose_any_one')}</Text>
                {this.#offer(contentWidth, insets.bottom)}
              </>
            )
          }}
        </SafeAreaLayout>
      </PageBackground>
    )
  }

  #offer(width: number, bottom: number) {
    const { roles, roleList, selectedRoleId, canSubmit, selectRole, onConfirm } = this.#vm
    const isLoading = roles.isPending || (roles.isLoading && !roleList.length)
    if (!isLoading && !roleList.length) return this.#nothing()
    return (
      <>
        {isLoading ? (
          <ActivityIndicator size={W(44)} color={Palette.accent} style={styles.loading} />
        ) : (
          <FlatList
            data={roleList}
            extraData={[selectedRoleId, width]}
            numColumns={2}
            keyExtractor={({ roleId }, index) => String(roleId ?? index)}
            showsVerticalScrollIndicator={false}
            columnWrapperStyle={styles.row}
            contentContainerStyle={{ paddingHorizontal: W(26), paddingBottom: W(180) + bottom }}
            renderItem={({ item }) => (
              <GiftRoleCard
                role={item}
                width={Math.max(1, Math.floor((width - W(64)) / 2))}
                isSelected={sameId(item.roleId, selectedRoleId)}
                onPress={() => selectRole(item)}
              />
            )}
          />
        )}
        <LinearGradient
          colors={[alpha(Palette.night, 0), alpha(Palette.night, 0.95), Palette.night]}
          locations={[0, 0.33, 1]}
          style={[styles.haze, { height: W(220) + bottom }]}
        />
        <View style={[styles.bar, { bottom: bottom + W(32) }]}>
          <GradientButton
            testID="gift-confirm"
            disabled={!canSubmit}
            style={[styles.button, !canSubmit && styles.dimmed]}
            onPress={() => void onConfirm()}
          >
            <Text style={styles.buttonTitle}>{t('newCustomerGift.text.selected')}</Text>
          </GradientButton>
        </View>
      </>
    )
  }

  /** Shown if the list is empty or failed to load: offers a retry, and a way out. */
  #nothing = () => (
    <EmptyView
      type="role"
      factor={0.6}
      tips={this.#vm.roles.isFailed ? FitStr('加载失败，请重试') : undefined}
    >
      <PillButton
        gradient
        debounce={0}
        title={FitStr('重试')}
        containerStyle={styles.retry}
        buttonStyle={styles.wide}
        onPress={() => void this.#vm.roles.refresh()}
      />
      <DebounceButton testID="gift-later" hitSlop={W(20)} activeOpacity={0.7} onPress={this.#vm.skip}>
        <Text style={styles.later}>{t('newCustomerGift.btn.later')}</Text>
      </DebounceButton>
    </EmptyView>
  )
}

const styles = responsiveStyles(() => ({
  title: {
    marginHorizontal: W(32),
    fontSize: W(44),
    lineHeight: W(60),
    fontWeight: 'bold',
    textAlign: 'center',
    color: Palette.text,
  },
  subtitle: {
    marginTop: W(12),
    marginHorizontal: W(48),
    marginBottom: W(36),
    fontSize: W(26),
    lineHeight: W(38),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  loading: { flex: 1, marginBottom: W(200) },
  retry: { marginTop: W(64), marginBottom: W(40) },
  wide: { minWidth: W(260), height: W(80), borderRadius: W(40) },
  later: { fontSize: W(28), color: Palette.textQuiet },
  row: { marginBottom: W(12), justifyContent: 'space-between' },
  haze: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'none' },
  bar: { position: 'absolute', left: W(25), right: W(25) },
  /** In landscape the button keeps its portrait width. */
  button: { width: '100%', maxWidth: W(700), height: W(88), borderRadius: W(44), alignSelf: 'center' },
  dimmed: { opacity: 0.5 },
  buttonTitle: { fontSize: W(32), fontWeight: '600', color: Palette.text },
}))
