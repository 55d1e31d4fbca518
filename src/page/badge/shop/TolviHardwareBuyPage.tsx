import { ScrollView } from 'react-native'
import { MainButton } from '../../../components/buttons/MainButton'
import { EmptyView } from '../../../components/EmptyView'
import { TitledPage } from '../../../components/TitledPage'
import { WWImage } from '../../../components/WWImage'
import { settings } from '../../../config/settings'
import { KeyedI18n, t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { basePage } from '../../../navigation/basePage'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import { BadgePaySheet } from './BadgePaySheet'
import { BadgeShop } from './BadgeShop'

/** Heights of the pictures at a width of 1125, from the top: each has its room before it has loaded. */
const HEIGHTS = [1125, 1962, 1938, 2055, 1806, 2390, 1980, 1950, 1538, 2007, 2274, 7034, 165]
const WIDTH = 1125

/** Presents the badge and sells it. */
export class TolviHardwareBuyPage extends basePage {
  static override pageName = 'TolviHardwareBuyPage'
  static override options = { eventTitle: '购买Tolvi硬件' }

  readonly #vm = this.retainStore(() => new BadgeShop())

  _render() {
    const vm = this.#vm
    const language = KeyedI18n.language.slice(0, 2)
    const pictures = settings.badgePictures.map(address => address.replace('{language}', language))
    return (
      <TitledPage
        title={t('tolviHardwareBuy.title.buy_tolvi_hardware')}
        dock={
          <MainButton
            testID="buy"
            title={vm.buyButtonTitle}
            isBusy={vm.loadingPurchaseLink}
            onPress={vm.onBuyPress}
          />
        }
        over={<BadgePaySheet shop={vm} />}
      >
        {({ insets, contentWidth }) => (
          <ScrollView
            tabIndex={0}
            showsVerticalScrollIndicator={false}
            contentContainerStyle={{ paddingBottom: W(200) + insets.bottom }}
          >
            {pictures.length ? (
              HEIGHTS.map((height, index) => (
                <WWImage
                  key={index}
                  source={{
                    uri: ImageUrlUtil.compressImage(pictures[index] ?? '', { w: 750 }),
                  }}
                  style={{ width: contentWidth, height: (contentWidth * height) / WIDTH }}
                />
              ))
            ) : (
              <EmptyView type="device" factor={0.5} />
            )}
          </ScrollView>
        )}
      </TitledPage>
    )
  }
}
