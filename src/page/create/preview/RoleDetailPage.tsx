import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { ActionBar } from '../../../components/ActionBar'
import { AIContentWatermark } from '../../../components/AIContentWatermark'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { NoRecord } from '../../../components/LoadFailed'
import { PageBackground } from '../../../components/PageBackground'
import { SideFades } from '../../../components/SideFades'
import { SafeAreaLayout } from '../../../components/safeArea/SafeAreaLayout'
import { TopHaze } from '../../../components/TopHaze'
import { WWImage } from '../../../components/WWImage'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { mapGenderI18n } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { MAX_REPLICATION_LAG } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'

interface RolePreviewDetail {
  characterName?: string
  gender?: number | string
  ageGroup?: string
  occupation?: string
  characterDescription?: string
  appImageUrl?: string
}

type Props = Partial<Screens['RoleDetailPage']>

/** Previews an unfinished role as others will see it. The button does nothing. */
export class RoleDetailPage extends basePage<Props> {
  static override pageName = 'RoleDetailPage'
  static override options = { eventTitle: '角色详情' }

  readonly #record = this.attachStore(
    new ServerRecord(
      async () => {
        const { characterNo, clothNo } = this.props
        const { data = {} } = await ApiClient.query<RolePreviewDetail>(
          '/api/character/queryCharacterPreViewImage',
          { characterNo, clothNo, sizeType: ImageUrlUtil.getCompressParams(750) },
        )
        return data
      },
      { isReasonShown: true },
    ),
  )

  /** The draft was saved right before this page opened: the server that is asked first may not have it yet. */
  override start() {
    const life = new Scope()
    life.after(MAX_REPLICATION_LAG, () => this.#record.isLoading || this.#record.revalidate())
    return life.end
  }

  _render() {
    const { value: detail } = this.#record
    return (
      <PageBackground>
        {detail && <RolePreviewCard detail={detail} />}
        <ActionBar borderBackBtn />
        <AIContentWatermark position="topRight" haze={false} />
        <View style={styles.fill}>
          <SafeAreaLayout>
            {({ insets }) => (
              <>
                <NoRecord record={this.#record} factor={0.4} />
                {detail && (
                  <View style={[styles.button, { bottom: Math.max(insets.bottom, 20) }]}>
                    <MainButton title={t('roleDetail.btn.unlock_now')} onPress={() => {}} />
                  </View>
                )}
              </>
            )}
          </SafeAreaLayout>
        </View>
      </PageBackground>
    )
  }
}

const RolePreviewCard = ({ detail }: { detail: RolePreviewDetail }) => {
  const { characterName, gender, ageGroup = '', occupation = '', characterDescription } = detail
  const facts = [gender === undefined ? '' : mapGenderI18n(gender), ageGroup, occupation]
  const { width, height } = useWindowDimensions()
  const isWide = width > height * WIDEST
  return (
    <View style={[StyleSheet.absoluteFill, isWide && styles.ground]}>
      <WWImage
        fromHeader={isWide}
        source={{ uri: ImageUrlUtil.compressImage(detail.appImageUrl, { w: 750 }) }}
        imageType="noHolder"
        style={[styles.picture, isWide && { width: height * WIDEST }]}
      >
        {isWide && <SideFades color={GROUND} />}
      </WWImage>
      <TopHaze />
      <LinearGradient colors={SHADE} locations={[0, 0.7, 1]} style={styles.haze} />
      <View style={styles.words}>
        <Text role="heading" style={styles.name}>
          {characterName}
        </Text>
        <Text style={styles.note}>{facts.join('｜')}</Text>
        {!!characterDescription && (
          <Text numberOfLines={3} style={styles.note}>
            {characterDescription}
          </Text>
        )}
      </View>
    </View>
  )
}

const GROUND = '#1D1B21'
const SHADE = [`${GROUND}00`, GROUND, GROUND]
/** Greatest width of the picture, as a part of the window's height: a wider one would lose the face. */
const WIDEST = 0.7

const styles = responsiveStyles(() => ({
  fill: { flex: 1 },
  ground: { backgroundColor: GROUND },
  picture: { alignSelf: 'center', width: '100%', height: '100%' },
  button: { position: 'absolute', left: W(42), right: W(42) },
  haze: { position: 'absolute', left: 0, right: 0, bottom: 0, height: W(600) },
  words: { position: 'absolute', left: W(42), right: W(42), bottom: W(230), rowGap: W(8) },
  name: { fontSize: W(44), lineHeight: W(60), fontWeight: '700', color: Palette.text },
  note: { fontSize: W(26), lineHeight: W(38), color: Palette.textSoft },
}))
