import fs from 'node:fs'
import type { Reporter } from 'vitest/node'

export interface FileReport {
  file: string
  /** The result of each test, such as 'passed'. */
  tests: string[]
  /** False also after an error outside the tests, or if the file didn't run to its end. */
  isFine: boolean
}

/** Tells `npm test` what became of each file: writes it to the path in the variable REPORT. */
export default class TestReport implements Reporter {
  onTestRunEnd: Reporter['onTestRunEnd'] = (modules, errors) => {
    const files = modules.map((module): FileReport => {
      const file = module.moduleId
      const tests = Array.from(module.children.allTests(), test => test.result().state)
      const isBlamed = errors.some(error => error.VITEST_TEST_PATH === file)
      return { file, tests, isFine: module.state() === 'passed' && !isBlamed }
    })
    fs.writeFileSync(process.env.REPORT!, JSON.stringify(files))
  }
}
