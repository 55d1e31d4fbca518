import { useEffect, useState } from 'react'
import { Image, type ImageStyle, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { background } from '../../../core/background'
import { alpha, Palette } from '../../../look/Palette'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import { withoutSignature } from '../../../services/values/signedUrls'
import type { HomeRole } from '../frames'
import { avatarUrl, RoleAvatarCache } from '../roles/RoleAvatarCache'

interface CachedRoleAvatarProps {
  role: HomeRole
  style: StyleProp<ViewStyle & ImageStyle>
}

/**
 * A role's round picture: the cached file in the first frame, else the picture from the network, else the first letter
 * of the name.
 */
export function CachedRoleAvatar({ role, style }: CachedRoleAvatarProps) {
  // A new role or picture resets the state; a new signature of the same address doesn't.
  return <Avatar key={`${role.roleId} ${withoutSignature(avatarUrl(role))}`} role={role} style={style} />
}

function Avatar({ role, style }: CachedRoleAvatarProps) {
  const url = avatarUrl(role)
  const [file, setFile] = useState(() => RoleAvatarCache.getCachedUriSync(url))
  /**
   * No file could be cached, so the picture is loaded from the network. Before that a letter is shown, to avoid a
   * second download.
   */
  const [isSettled, setSettled] = useState(false)
  const [failed, setFailed] = useState<readonly string[]>([])

  // biome-ignore lint/correctness/useExhaustiveDependencies: the picture is the key of this view
  useEffect(() => {
    if (!url) return
    let isShown = true
    const take = (found: string) => isShown && found && setFile(found)
    const stop = RoleAvatarCache.subscribe(role.roleId, (found, signature) => {
      // The role's previous picture may still arrive.
      if (signature !== withoutSignature(url)) return
      take(found)
      setFailed([])
    })
    background(
      RoleAvatarCache.ensureCached(role.roleId, url).then(found => {
        take(found)
        if (isShown && !found) setSettled(true)
      }),
      'load a role picture',
    )
    return () => {
      isShown = false
      stop()
    }
  }, [])

  const original = role.avatarImageUrl ? ImageUrlUtil.stripImageProcessParams(role.avatarImageUrl) : ''
  const remote = isSettled || failed.includes(file) ? [url, original] : []
  const uri = [file, ...remote].find(one => one && !failed.includes(one))
  if (!uri)
    return (
      <View style={[styles.disc, style]}>
        <Text style={styles.letter}>{[...(role.characterName ?? '').trim()][0]?.toUpperCase()}</Text>
      </View>
    )
  const fail = () => {
    if (uri.startsWith('file://'))
      background(RoleAvatarCache.invalidateCachedFile(url, uri), 'delete a damaged picture')
    setFailed(before => [...before, uri])
  }
  return (
    <Image
      accessibilityIgnoresInvertColors
      source={{ uri }}
      resizeMode="cover"
      fadeDuration={0}
      style={style}
      onError={fail}
    />
  )
}

const styles = StyleSheet.create({
  disc: { alignItems: 'center', justifyContent: 'center', backgroundColor: Palette.pane },
  letter: { fontSize: 16, fontWeight: '600', color: alpha(Palette.text, 0.85) },
})
