import { Animated, RefreshControl, ScrollView, View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { DiamondIcon } from '../../components/DiamondIcon'
import { ScreenAlertView } from '../../components/dialogs/ScreenAlert'
import { EmptyView } from '../../components/EmptyView'
import { NoRecord } from '../../components/LoadFailed'
import { NO_FIGURE } from '../../components/lists/noFigure'
import { REFRESH_SIGN } from '../../components/lists/refreshSign'
import { PropPurchaseConfirmModal } from '../../components/props/PropPurchaseConfirmModal'
import { PropPurchaseSuccessModal } from '../../components/props/PropPurchaseSuccessModal'
import { TitledPage } from '../../components/TitledPage'
import { WWImage } from '../../components/WWImage'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { basePage } from '../../navigation/basePage'
import { Router } from '../../navigation/Router'
import { UserCenter } from '../../services/account/UserCenter'
import { Wallet } from '../../services/diamonds/Wallet'
import { PropShelf } from './PropShelf'
import { PropStoreVM } from './PropStoreVM'

/** Sells props for diamonds: chat passes, conversation packs, and packs for moments. */
export class PropStorePage extends basePage {
  static override pageName = 'PropStorePage'
  static override options = { eventTitle: '道具商城' }

  readonly #vm = this.attachStore(new PropStoreVM())
  readonly #scrolled = new Animated.Value(0)

  _render() {
    const vm = this.#vm
    return (
      <TitledPage
        title={t('propStore.title.items')}
        action={t('common.title.my_props')}
        ground={{ showTopRightLight: true, showGiftBox: true, scrolled: this.#scrolled }}
        onAction={() => Router.gotoPage('MyPropsPage')}
        over={
          <>
            <PropPurchaseConfirmModal
              visible={vm.showConfirmModal}
              propData={vm.selectedProp}
              onCancel={vm.onCancelConfirm}
              onConfirm={() => void vm.onConfirmPurchase()}
            />
            <PropPurchaseSuccessModal visible={vm.showSuccessModal} onClose={vm.onSuccessModalClose} />
            <ScreenAlertView alert={vm.alert} />
          </>
        }
      >
        {({ insets }) => (
          <ScrollView
            showsVerticalScrollIndicator={false}
            scrollEventThrottle={16}
            onScroll={({ nativeEvent }) => this.#scrolled.setValue(nativeEvent.contentOffset.y)}
            contentContainerStyle={[styles.content, { paddingBottom: W(60) + insets.bottom }]}
            refreshControl={
              <RefreshControl {...REFRESH_SIGN} refreshing={vm.list.isRefreshing} onRefresh={vm.onRefresh} />
            }
          >
            {this.#owner()}
            {UserCenter.isLogin() && this.#shelves()}
          </ScrollView>
        )}
      </TitledPage>
    )
  }

  #owner() {
    const { userInfo } = this.#vm
    const diamonds = Wallet.balance ?? NO_FIGURE
    return (
      <View style={styles.owner}>
        <WWImage source={{ uri: userInfo.avatar }} imageType="default" isRound style={styles.avatar} />
        <View style={styles.who}>
          <Text numberOfLines={1} style={styles.name}>
            {userInfo.name}
          </Text>
          <View
            accessible
            accessibilityLabel={`${t('common.text.my_diamond')} ${diamonds}`}
            style={styles.purse}
          >
            <DiamondIcon />
            <Text style={styles.diamonds}>{diamonds}</Text>
          </View>
        </View>
      </View>
    )
  }

  #shelves() {
    const { shelves, list, onBuyProp, onCountdownEnd } = this.#vm
    const { monthlyCards, chatProps, momentProps } = shelves
    if (!monthlyCards.length && !chatProps.length && !momentProps.length)
      return list.value ? (
        <EmptyView type="prop" factor={0.35} />
      ) : (
        <View style={styles.loading}>
          <NoRecord record={list} factor={0.35} />
        </View>
      )
    return (
      <>
        {monthlyCards.length > 0 && (
          <View style={styles.heading}>
            <Text role="heading" style={styles.title}>
              {t('propStore.title.universal_props')}
            </Text>
            <Text style={styles.note}>{t('propStore.title.available_to_all_characters')}</Text>
          </View>
        )}
        <PropShelf
          isForPasses
          title={t('propStore.title.chat_card')}
          note={t('propStore.title.no_diamonds_will_be_deducted')}
          items={monthlyCards}
          onBuy={onBuyProp}
          onCountdownEnd={onCountdownEnd}
        />
        <PropShelf
          title={t('propStore.title.conversation_times_package')}
          note={t('propStore.title.after_purchasing_the_dialogue_times')}
          items={chatProps}
          onBuy={onBuyProp}
        />
        <PropShelf
          title={t('propStore.title.dynamic_times_package')}
          note={t('propStore.title.after_purchase_it_covers_image')}
          items={momentProps}
          onBuy={onBuyProp}
        />
      </>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { flexGrow: 1, paddingHorizontal: W(42) },
  /** The bottom margin keeps the gift box in the background visible. */
  owner: { flexDirection: 'row', alignItems: 'center', gap: W(20), marginTop: W(24), marginBottom: W(80) },
  avatar: { width: W(96), height: W(96), backgroundColor: Palette.card },
  who: { flexShrink: 1, maxWidth: '60%' },
  name: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  purse: { flexDirection: 'row', alignItems: 'center', gap: W(8) },
  diamonds: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  loading: { minHeight: W(400) },
  heading: { marginBottom: W(20), flexDirection: 'row', alignItems: 'baseline', gap: W(16) },
  title: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  note: { flexShrink: 1, fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
}))
