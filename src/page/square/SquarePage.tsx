import { Observer } from 'mobx-react-lite'
import { type ComponentRef, createRef } from 'react'
import { type ScrollView, View } from 'react-native'
import { AIContentWatermark, watermarkRoom } from '../../components/AIContentWatermark'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { DelayedSpinner } from '../../components/DelayedSpinner'
import { EmptyView } from '../../components/EmptyView'
import { LoadFailed } from '../../components/LoadFailed'
import { ScrollFrom } from '../../components/lists/ScrollFrom'
import { PageBackground } from '../../components/PageBackground'
import { RoleCard } from '../../components/roles/RoleCard'
import { RoleGrid } from '../../components/roles/RoleGrid'
import { SafeAreaLayout } from '../../components/safeArea/SafeAreaLayout'
import { WWImage } from '../../components/WWImage'
import { background } from '../../core/background'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { isAndroid } from '../../native/platform'
import { basePage } from '../../navigation/basePage'
import { Router } from '../../navigation/Router'
import { ImageUrlUtil } from '../../services/values/ImageUrlUtil'
import { RealNameCard } from './RealNameCard'
import { SquareHeader } from './SquareHeader'
import { isRole, type SquareCategory, SquareVM } from './SquareVM'

/** Public roles by category. */
export class SquarePage extends basePage {
  static override pageName = 'SquarePage'
  static override options = { eventTitle: '广场' }

  readonly #vm = this.attachStore(new SquareVM())
  readonly #pager = createRef<ComponentRef<typeof ScrollView>>()
  /** The category to which the app itself scrolls: those on the way there aren't selected. */
  #goal?: number

  #show = (index: number, width: number) => {
    this.#goal = index === this.#vm.currentPageIndex ? undefined : index
    this.#vm.show(index)
    this.#pager.current?.scrollTo({ x: index * width, animated: true })
  }

  /** Selects the category that has come into view, however it was scrolled: by a finger, trackpad, wheel or key. */
  #scrolled(x: number, width: number) {
    const index = Math.round(x / width)
    const isBetween = Math.abs(x - index * width) > 1
    if (isBetween || index !== (this.#goal ?? index)) return
    this.#goal = undefined
    if (index !== this.#vm.currentPageIndex) this.#vm.show(index)
  }

  _render() {
    return (
      <PageBackground userTopLeftLightStyle>
        <SafeAreaLayout>
          {({ insets, contentWidth: width }) => {
            const top = isAndroid ? this.getNavigationStatusBarHeight() : insets.top
            const { identified } = this.#vm
            return (
              <View style={[styles.page, { paddingTop: top, marginHorizontal: insets.left }]}>
                <SquareHeader
                  // Remounted after a rotation: an open sort menu would be misplaced. The prefix keeps the key apart
                  // from the pager's.
                  key={`header ${width}`}
                  vm={this.#vm}
                  onBack={this.handlerBack}
                  onCategory={index => this.#show(index, width)}
                />
                {identified === false && <RealNameCard />}
                {this.#topics(width, insets.bottom + watermarkRoom())}
                <AIContentWatermark />
              </View>
            )
          }}
        </SafeAreaLayout>
      </PageBackground>
    )
  }

  #topics(width: number, bottom: number) {
    const { isFailed, retry, areCategoriesLoaded, secondCategories, currentPageIndex, listOf } = this.#vm
    if (isFailed) return <LoadFailed factor={0.5} onRetry={() => background(retry(), 'load the square')} />
    if (!areCategoriesLoaded) return <DelayedSpinner color={Palette.text} />
    if (!secondCategories.length) return <EmptyView type="role" factor={0.5} />
    return (
      <ScrollFrom
        // Remounted after a rotation, which changes the width of the pages.
        key={width}
        ref={this.#pager}
        start={currentPageIndex * width}
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        onScrollBeginDrag={() => {
          this.#goal = undefined
        }}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => this.#scrolled(nativeEvent.contentOffset.x, width)}
      >
        {secondCategories.map((category, index) => (
          <View key={category.id} style={{ width }}>
            {/* An opened topic stays, and with it how far it was scrolled. */}
            {(listOf(category) || Math.abs(index - currentPageIndex) <= 1) &&
              this.#topic(category, width, bottom)}
          </View>
        ))}
      </ScrollFrom>
    )
  }

  #topic = (category: SquareCategory, width: number, bottom: number) => (
    <Observer>
      {() => {
        const list = this.#vm.listOf(category)
        if (!list) return <DelayedSpinner color={Palette.text} />
        return (
          <RoleGrid
            // Another order scrolls back to the top.
            key={this.#vm.sortBy}
            list={list}
            keyOf={(card, index) => `${isRole(card) ? card.id : 'ad'}-${index}`}
            width={width}
            bottomInset={bottom}
            empty={<EmptyView type="role" factor={0.5} />}
            renderCard={(card, size) =>
              isRole(card) ? (
                <RoleCard
                  testID={`role-${card.id}`}
                  role={card}
                  size={size}
                  onPress={() =>
                    Router.gotoPage('RoleDetailNewPage', { characterNo: card.characterNo, roleId: card.id })
                  }
                />
              ) : (
                <DebounceButton
                  accessibilityLabel={category.name}
                  style={[styles.ad, size]}
                  onPress={() => background(this.#vm.onAdPress(card), 'open an advertisement')}
                >
                  <WWImage
                    source={{ uri: ImageUrlUtil.compressImage(card.url ?? '', { w: 690 }) }}
                    transparentBackground
                    style={styles.picture}
                  />
                </DebounceButton>
              )
            }
          />
        )
      }}
    </Observer>
  )
}

const styles = responsiveStyles(() => ({
  page: { flex: 1 },
  // The colour shows while the picture loads.
  ad: { borderRadius: W(32), overflow: 'hidden', backgroundColor: Palette.card },
  picture: { width: '100%', height: '100%' },
}))
