import { StyleSheet, View } from 'react-native'
import { AIContentWatermark } from '../../src/components/AIContentWatermark'
import { Text } from '../../src/components/basic/Text'
import { ArrowLink } from '../../src/components/buttons/ArrowLink'
import { BlurTouchable } from '../../src/components/buttons/BlurTouchable'
import { PillButton } from '../../src/components/buttons/PillButton'
import { CompatBlurView } from '../../src/components/CompatBlurView'
import { EmptyView } from '../../src/components/EmptyView'
import { FanGroupGuide } from '../../src/components/FanGroupGuide'
import { FormSection } from '../../src/components/FormSection'
import { GradientText } from '../../src/components/GradientText'
import { PageBackground } from '../../src/components/PageBackground'
import { QrCode } from '../../src/components/QrCode'
import { Scope } from '../../src/core/Scope'
import { t } from '../../src/i18n/KeyedI18n'
import { LoadingManager } from '../../src/services/LoadingManager'
import { Example, report, styles } from './Example'

const TYPES = ['device', 'yuanbao', 'prop', 'role', 'works', 'common'] as const
const LONG = 'A lantern in a quiet night, and everybody who sits around it. '.repeat(2)
const loading = new LoadingManager()
const scope = new Scope()

function showLoading(title = '') {
  loading.show(true, title)
  scope.after(1500, loading.hide)
}

export function WidgetsKit() {
  return (
    <>
      {TYPES.map(type => (
        <Example key={type} name={`EmptyView, ${type}`}>
          <EmptyView type={type} containerStyles={own.empty} onPress={() => report(`empty ${type}`)} />
        </Example>
      ))}
      <Example name="LoadingManager" style={styles.row}>
        <PillButton title="Loading" onPress={() => showLoading()} />
        <PillButton title="Loading with a title" onPress={() => showLoading(t('common.btn.ok'))} />
      </Example>
      <Example name="Text: empty, also with a limit of lines">
        <Text style={own.big}>{''}</Text>
        <Text numberOfLines={2} style={own.big} />
      </Example>
      <Example name="FormSection">
        <FormSection title={t('square.title_bar.create_role')} style={own.section}>
          <Text style={own.row}>{t('common.btn.ok')}</Text>
          <Text style={own.row}>{t('common.title.cancel')}</Text>
        </FormSection>
      </Example>
      <Example name="ArrowLink" style={styles.row}>
        <ArrowLink text={t('common.btn.ok')} onPress={() => report('ArrowLink')} />
        <ArrowLink underline text={t('common.title.cancel')} textStyle={own.white} />
        <ArrowLink showIcon={false} text={t('common.btn.ok')} />
      </Example>

      <Example name="FanGroupGuide: short, too long, several lines" style={{ gap: 10 }}>
        <FanGroupGuide text={t('common.btn.ok')} onPress={() => report('FanGroupGuide')} />
        <FanGroupGuide marquee text={LONG} onClose={() => report('FanGroupGuide closed')} />
        <FanGroupGuide wrapText text={LONG} />
      </Example>
      <Example name="QrCode" style={styles.row}>
        <QrCode text="https://home.example" size={90} />
      </Example>
      <Example name="GradientText" style={styles.row}>
        <GradientText active text={t('square.title_bar.create_role')} textStyle={own.big} />
        <GradientText text={t('square.title_bar.create_role')} />
        <GradientText
          active
          colors={['#FFDA84', '#FF99FA']}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 0 }}
          text={t('common.btn.ok')}
          textStyle={own.big}
        />
      </Example>
      <Example name="Blur: light, over the content, CompatBlurView with and without" style={own.scene}>
        <PageBackground useHomePageBg showMeteor showGiftBox style={StyleSheet.absoluteFill} />
        <View style={styles.row}>
          <BlurTouchable touchEffect style={own.glass} onPress={() => report('BlurTouchable')}>
            <Text style={own.white}>{t('common.btn.ok')}</Text>
          </BlurTouchable>
          <BlurTouchable bgLayer style={own.glass}>
            <Text style={own.white}>{t('common.btn.ok')}</Text>
          </BlurTouchable>
          <CompatBlurView enable overlayOpacity={0.3} style={own.film} />
          <CompatBlurView style={own.film} compatStyle={own.plain} />
        </View>
        <AIContentWatermark />
        <AIContentWatermark position="topRight" />
      </Example>
    </>
  )
}

const own = StyleSheet.create({
  empty: { height: 260, marginTop: 0 },
  section: { marginHorizontal: 0, marginTop: 0, width: '100%' },
  row: { width: '50%', marginTop: 16, color: 'white' },
  white: { color: 'white' },
  big: { fontSize: 26, lineHeight: 34 },
  scene: { height: 220, justifyContent: 'center', padding: 16, overflow: 'hidden' },
  glass: { padding: 12, borderRadius: 12 },
  film: { width: 70, height: 44, borderRadius: 12 },
  plain: { backgroundColor: '#282841' },
})
