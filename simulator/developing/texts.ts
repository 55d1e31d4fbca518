import { getLayoutScaleWidth, setLayoutScaleWidth } from '../../src/look/LayoutScale'

export * from '../../src/i18n/texts'

declare const module: { hot: { accept(done: () => void): void } }

// A changed text shows in place. All that is drawn hangs on the width: a hair more of it, and every text is read again.
module.hot.accept(() => setLayoutScaleWidth(getLayoutScaleWidth() + 1e-6))
