/** Switches that are fixed when the script is built. */
export const BuildFlags: { IS_TEST_PACKAGE: boolean; ENABLE_VOICE_QUALITY_TIERS: boolean } = {
  /** A package for testers. It counts as a debug build, and sends its analytics to the test server. */
  IS_TEST_PACKAGE: false,
  /** Voice cloning offers several levels of quality. */
  ENABLE_VOICE_QUALITY_TIERS: true,
}
