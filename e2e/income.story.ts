import { expect, test } from 'vitest'
import { sendFans } from '../sandbox/income/fans'
import { incomeOf } from '../sandbox/income/Income'
import { madeRole } from '../sandbox/testing/madeRole'
import { openScreen, openStage, picture } from './browser'

const stage = await openStage({ pace: 0.1 })

test('abroad a role earns diamonds: one conversion, though its answer is lost; who signs out leaves nothing', async () => {
  const phone = await stage.phoneOf({ diamonds: 0, works: [madeRole()] })
  const { app, page, person } = phone
  sendFans([person], 20)
  await openScreen(phone, 'CreatorCenterPage')
  await app.getByText('Juniper').waitFor()
  await picture(phone, 'income-centre')
  await app.getByTestId('withdraw').click()
  await app.getByTestId('ingot-convert-amount').fill('1005')
  await app.getByTestId('ingot-convert-next').click()
  await app.getByTestId('ConvertSheet').getByText('1000').waitFor()
  await picture(phone, 'income-quote')
  stage.sandbox.trouble.nextRequest('/api/ingot/convert/apply', 'unanswered')
  await app.getByTestId('ingot-convert-confirm').click()

  await app.getByText('Diamonds received').first().waitFor()
  await picture(phone, 'income-converted')
  expect(incomeOf(person).conversions).toHaveLength(1)
  expect(person.diamonds).toBe(100)
  await app.getByTestId('ingot-convert-result-primary').click()
  await app.getByTestId('MyYuanbaoPage').getByText('Ingot to diamond conversion').click()
  await app.getByTestId('ingot-convert-copy-order-no').last().waitFor()
  await picture(phone, 'income-conversion')

  await openScreen(phone, 'SystemSettingPage')
  await app.getByTestId('log-out').click()
  const left = () =>
    app.evaluate(
      id =>
        Object.entries(localStorage)
          .filter(entry => entry.join().includes(id))
          .map(([key]) => key)
          .sort(),
      String(person.id),
    )
  // Only three entries survive signing out: which chat models were free, the day's check-in, which must not open again,
  // and the last role, which is restored.
  await expect
    .poll(left)
    .toEqual(
      ['chatModel:unlimited', 'checkin_auto_popup_', 'last_active_role_'].map(key =>
        expect.stringContaining(key),
      ),
    )
  await page.context().close()
})

test('in China a role earns cash: a withdrawal whose answer is lost is found, and WeChat hands the next one over', async () => {
  const certified = { name: '林*', idNumber: '310***11' }
  const phone = await stage.phoneOf({ works: [madeRole()], certified }, { os: 'android', market: 'china' })
  const { app, page, person } = phone
  sendFans([person], 40)
  await openScreen(phone, 'MyYuanbaoPage')
  await app.getByTestId('withdraw').click()
  await app.getByTestId('withdraw-amount').fill('12.50')
  await app.getByTestId('withdraw-method').click()
  await app.getByTestId('method-wechat').waitFor()
  // Android opens both pages anew.
  await page.getByRole('button', { name: 'Another text size' }).click()
  await app.getByTestId('method-wechat').click()
  await app.getByRole('button', { name: 'Allow' }).click()
  await app.getByTestId('method-rebind').waitFor()
  await app.getByTestId('method-confirm').click()
  await expect.poll(() => app.getByTestId('withdraw-amount').inputValue()).toBe('12.50')

  const withdraw = async (amount: string) => {
    await app.getByTestId('withdraw-amount').fill(amount)
    await app.getByTestId('withdraw-now').click()
    await app.getByTestId('WithdrawConfirmModal').getByText(`¥${amount}`).first().waitFor()
  }
  await withdraw('12.50')
  await picture(phone, 'income-withdrawal')
  stage.sandbox.trouble.nextRequest('/api/withdraw/apply', 'unanswered')
  await app.getByTestId('dialog-confirm').click()
  await app.getByTestId('withdraw-status').waitFor()
  await picture(phone, 'income-found')
  const income = incomeOf(person)
  expect(income.withdrawals).toHaveLength(1)
  await app.getByTestId('WithdrawDetailPage').getByTestId('back').click()

  await withdraw('20.00')
  await app.getByTestId('dialog-confirm').click()
  await app.getByRole('button', { name: 'Take the money' }).click()
  await app.getByText('提现成功').first().waitFor()
  await picture(phone, 'income-paid')
  expect(income.withdrawals.map(({ ingots }) => ingots)).toEqual([1250, 2000])
  await openScreen(phone, 'MyYuanbaoPage')
  await app.getByLabel('累计提现 ¥32.50').waitFor()
  await page.context().close()
})
