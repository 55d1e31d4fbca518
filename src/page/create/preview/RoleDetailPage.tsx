import { makeAutoObservable, observableRef } from 'mobx'
import { StyleSheet, View } from 'react-native'
import { ActionBar } from '../../../components/ActionBar'
import { AIContentWatermark } from '../../../components/AIContentWatermark'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { EmptyView } from '../../../components/EmptyView'
import { LateSpinner } from '../../../components/LateSpinner'
import { PageBackground } from '../../../components/PageBackground'
import { SafeAreaLayout } from '../../../components/safeArea/SafeAreaLayout'
import { WWImage } from '../../../components/WWImage'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr, mapGenderI18n } from '../../../i18n/SourceTextI18n'
import { W } from '../../../look/LayoutScale'
import { Res } from '../../../look/Res'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import type { PageOptions } from '../../../navigation/toolkit/PageOptions'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toastError } from '../../../services/Toast'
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

class RoleDetailVM {
  readonly #loading = new Latest()
  readonly #props: Props
  detail?: RolePreviewDetail = undefined
  isFailed = false

  constructor(props: Props) {
    this.#props = props
    makeAutoObservable(this, { detail: observableRef }, { autoBind: true })
  }

  start() {
    background(this.reqPreviewData(), 'load the preview')
    return this.#loading.cancel
  }

  async reqPreviewData() {
    this.isFailed = false
    const { characterNo, clothNo } = this.#props
    const params = { characterNo, clothNo, sizeType: ImageUrlUtil.getCompressParams(750) }
    try {
      await this.#loading.run(
        () => ApiClient.doPostRequest<RolePreviewDetail>('/api/character/queryCharacterPreViewImage', params),
        ({ data = {} }) => {
          this.detail = data
        },
      )
    } catch (error) {
      toastError(error)
      this.fail()
    }
  }

  fail() {
    this.isFailed = true
  }
}

/** An unfinished role as others will see it. Its button is for show. */
export class RoleDetailPage extends basePage<Props> {
  static override pageName = 'RoleDetailPage'
  static override options: PageOptions = {
    topBar: { visible: false },
    statusBar: { style: 'light' },
    eventName: 'RoleDetailPage',
    eventTitle: '角色详情',
  }

  readonly #vm = new RoleDetailVM(this.props)

  override start() {
    return this.#vm.start()
  }

  _render() {
    const { detail, isFailed, reqPreviewData } = this.#vm
    return (
      <PageBackground>
        {detail && <RolePreviewCard detail={detail} />}
        <ActionBar borderBackBtn />
        <AIContentWatermark position="topRight" />
        <View style={styles.fill}>
          <SafeAreaLayout>
            {({ insets }) => (
              <>
                {!detail && !isFailed && <LateSpinner color="white" />}
                {isFailed && (
                  <EmptyView
                    factor={0.4}
                    icon={Res.icon.empty_error}
                    tips={FitStr('加载失败，请重试')}
                    action={FitStr('重试')}
                    onPress={() => void reqPreviewData()}
                  />
                )}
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
  return (
    <View style={StyleSheet.absoluteFill}>
      <WWImage
        source={{ uri: ImageUrlUtil.compressImage(detail.appImageUrl, { w: 750 }) }}
        imageType="noHolder"
        style={styles.picture}
      />
      <LinearGradient
        colors={['#1D1B2100', '#1D1B21', '#1D1B21']}
        locations={[0, 0.7, 1]}
        style={styles.haze}
      />
      <View style={styles.words}>
        <Text role="heading" style={styles.name}>
          {characterName}
        </Text>
        <Text style={styles.note}>{facts.join('｜')}</Text>
        <Text numberOfLines={3} style={styles.note}>
          {characterDescription}
        </Text>
      </View>
    </View>
  )
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    fill: { flex: 1 },
    picture: { width: '100%', height: '100%' },
    button: { position: 'absolute', left: W(42), right: W(42) },
    haze: { position: 'absolute', left: 0, right: 0, bottom: 0, height: W(600) },
    words: { position: 'absolute', left: W(42), right: W(42), bottom: W(230), rowGap: W(8) },
    name: { fontSize: W(44), lineHeight: W(60), fontWeight: '700', color: 'white' },
    note: { fontSize: W(26), lineHeight: W(38), color: 'rgba(255, 255, 255, 0.8)' },
  }),
)
