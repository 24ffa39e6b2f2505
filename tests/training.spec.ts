/*
 * Takes the training screens through two journeys: a head teacher publishing, changing and
 * deleting a plan, and the same phone passing from one user to the next. Screens are addressed by
 * their path under `FOLDER`, and `lastSent` shows what the sandbox received last for a service.
 * The steps build on each other: the plan created first lends its theme to a second form, is then
 * edited, and is deleted under the id read from its update.
 */
import { pick } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER } from './people'
import { button, pressBack, shown, tap, toasted } from './screen'
import { lastSent, refuseOnce } from './services'

const FOLDER = 'party/party_v2/train'
const CLASS = '全省基层党务骨干示范培训班'

test('a head teacher publishes a plan, shows its code, changes and deletes it', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(ADMINISTRATOR)
  // The picks name hours and minutes but no day, so 2 March in the expected times comes from this
  // clock.
  await page.clock.setSystemTime(new Date('2027-03-02T08:00'))
  const editor = shown(page, `${FOLDER}/train_class_publish`)
  const plans = shown(page, `${FOLDER}/train_list_class_sub`)
  await openPage(`${FOLDER}/train_index_main`)
  await expect(page.getByText('15.5小时')).toBeVisible()
  await tap(page, '培训计划')
  await shown(page, `${FOLDER}/train_list_sub`).getByText(CLASS).click()
  await tap(page, '发布')

  // Refused only when publishing; until then the bad theme must not hinder the times and hours
  // tried out below.
  await page.getByPlaceholder('请输入培训主题').fill('a<b>c')
  await pick(page, '开始时间', '09时', '00分')
  // The picker begins at the start time, which is too early for an end.
  await pick(page, '结束时间')
  await toasted(page, '结束时间必须大于开始时间！')
  // The hour stays at 9, so 09:00 to 09:20 gives 20 / 60 = 0.33 hours. Picking 10 next keeps the
  // 20 minutes: 80 / 60 = 1.33.
  await pick(page, '结束时间', '20分')
  await expect(page.getByPlaceholder('请输入培训学时')).toHaveValue('0.33')
  await pick(page, '结束时间', '10时')
  await expect(page.getByPlaceholder('请输入培训学时')).toHaveValue('1.33')
  // The spaces at both ends must be gone in the request.
  await page.getByPlaceholder('请输入培训地点').fill(' 县委党校 ')
  await tap(editor, '发布')
  await toasted(page, '培训主题不能为空且不能含有特殊字符')
  await page.getByPlaceholder('请输入培训主题').fill('党费管理')
  await tap(editor, '发布')
  await expect(plans.getByRole('listitem').first()).toContainText('党费管理')
  // `toEqual` allows no further fields. The expected times carry their own offset, so they don't
  // depend on the time zone of the machine running the test.
  expect(await lastSent(sandbox, 'plan/save')).toEqual({
    theme: '党费管理',
    startTime: String(Date.parse('2027-03-02T09:00+08:00')),
    endTime: String(Date.parse('2027-03-02T10:20+08:00')),
    address: '县委党校',
    classGradeId: '1',
    teacherName: '王秀兰',
    teacherPhone: ADMINISTRATOR,
    period: '1.33',
  })

  // A new plan takes over the theme of an earlier one, and nothing else.
  await expect(editor).toHaveCount(0)
  // With the editor gone, this tap can't land on the editor's button of the same name.
  await tap(page, '发布')
  await tap(page, '选择已有主题')
  await shown(page, `${FOLDER}/train_list_theme_sub`).getByText('党费管理').click()
  await expect(page.getByPlaceholder('请输入培训主题')).toHaveValue('党费管理')
  await expect(page.getByPlaceholder('请输入培训地点')).toHaveValue('')
  await pressBack(page)
  // Confirms leaving the unfinished plan.
  await tap(page, '确定')
  await plans.getByText('党费管理').click()
  await page.getByPlaceholder('请输入培训主题').fill('党费管理实务')
  await tap(page, '签到二维码')
  await expect(page.getByRole('img', { name: '培训签到二维码' })).toBeVisible()
  // The code is headed by the theme just typed, before it has been published.
  await expect(page.getByRole('heading', { name: '党费管理实务' })).toBeVisible()
  await tap(page, '关闭')
  await tap(editor, '发布')
  await expect(plans.getByRole('listitem').first()).toContainText('党费管理实务')
  // Three seeded plans and the new one; an edit that added a plan would make five.
  await expect(plans.getByRole('listitem')).toHaveCount(4)
  // The id was given when the plan was saved, so it is read here and must come back unchanged in
  // the deletion.
  const { id } = await lastSent(sandbox, 'plan/update')
  expect(id).toHaveLength(36)

  await plans.getByText('党费管理实务').click()
  await tap(page, '删除')
  await tap(page, '确定')
  await toasted(page, '删除成功!')
  await expect(plans.getByRole('listitem')).toHaveCount(3)
  expect(await lastSent(sandbox, 'plan/delete')).toEqual({ ids: id })
})

test('the head teacher sees who has signed in; the next user of the phone only their own training', async ({
  page,
  openAs,
  sandbox,
}) => {
  // Passes on the real settings with one switched on. It has to be in place before the app opens
  // and reads them.
  await page.route('**/settings.json*', async (route) =>
    route.fulfill({ json: { ...(await (await route.fetch()).json()), TRAINING_CARD: true } }),
  )
  await openAs(ADMINISTRATOR, 'party/party_v2/index_zsdx')
  const card = page.getByText('12小时', { exact: true })
  await expect(card).toBeVisible()
  await page.getByRole('button', { name: '我的培训' }).click()
  await expect(page.getByText('15.5小时')).toBeVisible()
  // The card asks again on the way back, and keeps its hours when it is refused.
  await refuseOnce(sandbox, 'train/time', '系统繁忙')
  // Listening starts before Back is pressed. Waiting for the refused answer to finish ensures that
  // the card is checked after it, not before.
  const refused = page.waitForResponse(/train\/time/)
  await pressBack(page)
  await (await refused).finished()
  await expect(card).toBeVisible()
  await page.getByRole('button', { name: '我的培训' }).click()
  await tap(page, '签到统计')
  await shown(page, `${FOLDER}/train_list_sub`).getByText(CLASS).click()
  const plan = shown(page, `${FOLDER}/train_list_class_sub`).getByText('发展党员工作实务')
  await expect(plan).toBeVisible()
  // The same list reached through the sign-in statistics offers no publishing. The plan was
  // awaited first, so the list has loaded.
  await expect(button(page, '发布')).toHaveCount(0)
  await plan.click()
  await expect(page.getByRole('tab')).toHaveText(['已签到(3人)', '未签到(2人)'])
  await page.getByRole('tab').last().click()
  await expect(shown(page, `${FOLDER}/unsignIn_list`).getByRole('listitem')).toHaveText([/赵红梅/, /吴小燕/])
  await pressBack(page)
  await expect(plan).toBeVisible()

  await openAs(MEMBER, `${FOLDER}/train_index_main`)
  await expect(page.getByText('支部标准化建设')).toBeVisible()
  await expect(button(page, '培训计划')).toHaveCount(0)
  // The phone was used by someone else just before, so the request must name the new user.
  expect((await lastSent(sandbox, 'my/train/list')).userPhone).toBe(MEMBER)
})
