import { Animated, StyleSheet, View } from 'react-native'
import moreIcon from '../../../assets/role/more.png'
import { ActionBar } from '../../../components/ActionBar'
import { AIContentWatermark } from '../../../components/AIContentWatermark'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { UnlockedSuccessModal } from '../../../components/dialogs/UnlockedSuccessModal'
import { NoRecord } from '../../../components/LoadFailed'
import { MediaPreview } from '../../../components/media/MediaPreview'
import { PageBackground } from '../../../components/PageBackground'
import { SafeAreaLayout } from '../../../components/safeArea/SafeAreaLayout'
import { background } from '../../../core/background'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { Portrait } from './Portrait'
import { RoleDetailBottomBar } from './RoleDetailBottomBar'
import { RoleDetailNewVM } from './RoleDetailNewVM'
import { RoleOperationModal } from './RoleOperationModal'
import { RoleStory } from './RoleStory'
import { TitleShade } from './TitleShade'
import { UnlockMethodModal } from './UnlockMethodModal'

/** A role's page: portrait, facts, videos and outfits. Here it is unlocked and shared. */
export class RoleDetailNewPage extends basePage<Screens['RoleDetailNewPage']> {
  static override pageName = 'RoleDetailNewPage'
  static override options = { eventTitle: '角色详情' }

  readonly #vm = this.attachStore(new RoleDetailNewVM(this.props, this.handlerBack))
  readonly #scrolled = new Animated.Value(0)

  _render() {
    const vm = this.#vm
    const { color } = vm
    return (
      <PageBackground style={vm.isLoaded && { backgroundColor: color }}>
        <SafeAreaLayout>
          {({ insets, width, height }) => (
            <>
              {vm.isLoaded && (
                <>
                  <Portrait uri={vm.detailData.appImageUrl} color={color} width={width} height={height} />
                  <RoleStory vm={vm} insets={insets} height={height} scrolled={this.#scrolled} />
                  <TitleShade color={color} height={height} scrolled={this.#scrolled} />
                  <RoleDetailBottomBar vm={vm} inset={insets.bottom} />
                </>
              )}
            </>
          )}
        </SafeAreaLayout>
        <View style={styles.bar}>
          <ActionBar menuNodes={!!vm.detailData.selfCreate && this.#more()} />
        </View>
        {!vm.isLoaded && this.#nothing()}
        <AIContentWatermark position="topRight" haze={false} />
        {this.#overlays()}
      </PageBackground>
    )
  }

  #more() {
    return (
      <DebounceButton
        testID="more"
        accessibilityLabel={FitStr('更多')}
        activeOpacity={0.7}
        onPress={this.#vm.own.onMore}
      >
        <Animated.Image source={moreIcon} style={styles.more} />
      </DebounceButton>
    )
  }

  /** Spinner, or the failure with a retry button, while there is no record. */
  #nothing() {
    const vm = this.#vm
    return (
      <View pointerEvents="box-none" style={styles.nothing}>
        <NoRecord
          record={vm.record}
          factor={0.5}
          onRetry={() => background(vm.reqDetail(), 'load the role')}
        />
      </View>
    )
  }

  #overlays() {
    const vm = this.#vm
    const { own, share, unlocking } = vm
    return (
      <>
        <MediaPreview
          show={vm.shownVideo !== undefined}
          medias={vm.videos}
          curIndex={vm.shownVideo}
          onBack={() => vm.showVideo(undefined)}
        />
        {own.isMenuOpen && (
          <RoleOperationModal
            onEdit={() => background(own.onEdit(), 'edit the role')}
            onCopy={() => background(own.onCopy(), 'copy the role')}
            onDelete={own.onDelete}
            onClose={own.onOperationModalClose}
          />
        )}
        <ScreenAlertView alert={vm.alert} />
        {share.poster && (
          <UnlockedSuccessModal
            data={share.poster}
            channels={share.channels}
            onShare={channel => background(share.share(channel), 'share the role')}
            onClose={share.close}
          />
        )}
        {unlocking.isChoosing && (
          <UnlockMethodModal
            options={unlocking.options}
            defaultOptionKey={unlocking.offer?.defaultOptionKey}
            onConfirm={option => background(unlocking.onUnlockMethodConfirm(option), 'unlock the role')}
            onClose={unlocking.onUnlockMethodModalClose}
            onRecharge={unlocking.onUnlockRecharge}
          />
        )}
      </>
    )
  }
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', left: 0, right: 0, top: 0, pointerEvents: 'box-none' },
  more: { width: 24, height: 24 },
  nothing: { ...StyleSheet.absoluteFill, top: 100, justifyContent: 'center' },
})
