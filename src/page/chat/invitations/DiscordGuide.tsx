import { type ReactNode, useEffect, useState } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import sticker from '../../../assets/chat/discord_sticker.png'
import { FanGroupGuide } from '../../../components/FanGroupGuide'
import { background } from '../../../core/background'
import type { Id } from '../../../core/ids'
import { observer } from '../../../look/observer'
import { discordText } from '../../../services/campaigns/discordCampaign'
import { DiscordGuideVM } from './DiscordGuideVM'

interface DiscordGuideProps {
  /** Has to be the component's `key`, too: each user has dismissed other invitations. */
  userId: Id
  style?: StyleProp<ViewStyle>
  /** Shown while there is no invitation. */
  children?: ReactNode
}

/** Invitation to the community, shown while a campaign runs. */
export const DiscordGuide = observer(function DiscordGuide({ userId, style, children }: DiscordGuideProps) {
  const [guide] = useState(() => new DiscordGuideVM(userId))
  useEffect(() => guide.start(), [guide])
  if (!guide.isShown) return children
  return (
    <FanGroupGuide
      text={discordText(guide.campaign?.copy, 'guide', '加入 Sorvik 的 Discord 社区')}
      icon={sticker}
      wrapText
      style={style}
      onPress={() => background(guide.accept(), 'follow the invitation')}
      onClose={() => background(guide.dismiss(), 'send the invitation away')}
    />
  )
})
