/** Switches that are fixed when the script is built. */
export const BuildFlags: { IS_TEST_PACKAGE: boolean; ENABLE_VOICE_QUALITY_TIERS: boolean } = {
  /** A package for testers: it counts as a debug build, and its analytics go to the test server. */
  IS_TEST_PACKAGE: false,
  /** Voice cloning offers tiers of quality. */
  ENABLE_VOICE_QUALITY_TIERS: true,
}
