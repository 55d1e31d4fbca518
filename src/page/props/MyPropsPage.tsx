import { Image, RefreshControl, ScrollView, View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { EmptyView } from '../../components/EmptyView'
import { NoRecord } from '../../components/LoadFailed'
import { ListCard } from '../../components/lists/ListCard'
import { ListRow } from '../../components/lists/ListRow'
import { PagedRows } from '../../components/lists/PagedRows'
import { REFRESH_SIGN } from '../../components/lists/refreshSign'
import { SectionHeading } from '../../components/lists/SectionHeading'
import { TextTabs } from '../../components/lists/TextTabs'
import { getCommonPropIconSource } from '../../components/props/propIcons'
import { TitledPage } from '../../components/TitledPage'
import { WWImage } from '../../components/WWImage'
import { t } from '../../i18n/KeyedI18n'
import { PIXEL, responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { basePage } from '../../navigation/basePage'
import { Router } from '../../navigation/Router'
import { utcToLocal } from '../../services/values/DateUtil'
import { MyPropsVM } from './MyPropsVM'

/** Shows the user's props and the history of used ones. */
export class MyPropsPage extends basePage {
  static override pageName = 'MyPropsPage'
  static override options = { eventTitle: '我的道具' }

  readonly #vm = this.attachStore(new MyPropsVM())

  _render() {
    const { currentTab, switchTab } = this.#vm
    return (
      <TitledPage title={t('common.title.my_props')}>
        {({ insets }) => (
          <>
            <TextTabs
              tabs={[
                { title: t('common.title.my_props'), value: 0 },
                { title: t('myProps.text.prop_history'), value: 1 },
              ]}
              selected={currentTab}
              onTab={switchTab}
            />
            {currentTab === 0 ? this.#props(insets.bottom) : this.#history(insets.bottom)}
          </>
        )}
      </TitledPage>
    )
  }

  #props(bottom: number) {
    const { props, hasNothing } = this.#vm
    const { isRefreshing, refresh } = props
    const { commonProps = [], roleProps = [] } = props.value ?? {}
    return (
      <ScrollView
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.content, { paddingBottom: W(60) + bottom }]}
        refreshControl={
          <RefreshControl {...REFRESH_SIGN} refreshing={isRefreshing} onRefresh={() => void refresh()} />
        }
      >
        {!props.value && (
          <View style={styles.loading}>
            <NoRecord record={props} factor={0.45} />
          </View>
        )}
        {hasNothing && (
          <EmptyView type="prop" factor={0.45} onPress={() => Router.gotoPage('PropStorePage')} />
        )}
        {commonProps.length > 0 && <SectionHeading title={t('myProps.title.universal_props')} />}
        {commonProps.map((prop, index) => (
          <ListCard key={index} style={styles.card}>
            <View style={styles.prop}>
              <Image source={getCommonPropIconSource(prop.iconType)} style={styles.icon} />
              <View style={styles.words}>
                <Text style={styles.name}>{prop.propName}</Text>
                {!!prop.propDesc && <Text style={styles.note}>{prop.propDesc}</Text>}
              </View>
              <Text style={styles.rest}>{prop.remainingDesc}</Text>
            </View>
          </ListCard>
        ))}
        {roleProps.length > 0 && (
          <SectionHeading title={t('myProps.title.character_props')} style={styles.second} />
        )}
        {roleProps.length > 0 && (
          <ListCard>
            {roleProps.map((prop, index) => (
              <View key={index} style={[styles.prop, index > 0 && styles.line]}>
                <WWImage source={{ uri: prop.roleAvatar }} style={styles.avatar} />
                <View style={styles.words}>
                  <Text style={styles.name}>{prop.roleName}</Text>
                  <Text style={styles.note}>{prop.propName}</Text>
                </View>
                <Text style={styles.rest}>{prop.remainingDesc}</Text>
              </View>
            ))}
          </ListCard>
        )}
      </ScrollView>
    )
  }

  #history = (bottom: number) => (
    <PagedRows
      isCard
      list={this.#vm.history}
      room={bottom}
      contentContainerStyle={styles.history}
      empty={<EmptyView type="prop" factor={0.45} />}
      renderRow={({ propName, roleName, createdTime, status }) => (
        <ListRow title={[propName, roleName].filter(Boolean).join('-')} note={utcToLocal(createdTime)}>
          {String(status) === '1' && <Text style={styles.used}>{t('myProps.text.used_successfully')}</Text>}
        </ListRow>
      )}
    />
  )
}

const styles = responsiveStyles(() => ({
  content: { flexGrow: 1, paddingTop: W(32), paddingHorizontal: W(42) },
  history: { paddingTop: W(32) },
  card: { marginBottom: W(20) },
  second: { marginTop: W(24) },
  prop: { minHeight: W(144), flexDirection: 'row', alignItems: 'center', gap: W(20), padding: W(24) },
  line: { borderTopWidth: PIXEL, borderColor: Palette.line },
  icon: { width: W(96), height: W(96) },
  avatar: { width: W(96), height: W(96), borderRadius: W(48) },
  words: { flex: 1 },
  name: { fontSize: W(32), lineHeight: W(46), color: Palette.text },
  note: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  rest: {
    maxWidth: '36%',
    fontSize: W(24),
    lineHeight: W(34),
    textAlign: 'right',
    color: Palette.accentText,
  },
  used: { fontSize: W(24), lineHeight: W(34), color: Palette.success },
  loading: { minHeight: W(300) },
}))
