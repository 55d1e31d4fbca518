import InteractionManager from 'react-native-web/dist/exports/InteractionManager'

/**
 * react-native-web still treats each running animation as an interaction, during which lists render no further rows: an
 * endless one on any screen would keep all lists at their first ten rows. React Native has no interactions any more.
 */
export function installAnimations() {
  Object.assign(InteractionManager as object, {
    createInteractionHandle: () => 1,
    clearInteractionHandle() {},
  })
}
