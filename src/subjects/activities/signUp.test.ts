/*
 * Checks the footer's labels for a member and for the publisher, above all which fact wins when
 * several hold at once.
 */
import { expect, test } from 'vitest'
import { type SignUpFacts, signUpArea } from './signUp'

/**
 * Each row changes this base, in which the end lies just after the service's time and one of two
 * places is free.
 */
const open: SignUpFacts = { EndTime: 101, systemTime: 100, UserCanSign: 1, SignUpUsers: 1, PeopleNumber: 2 }
const [full, stopped, entered] = [{ SignUpUsers: 2 }, { IsSignEnd: 1 }, { IsEntered: 1 }]

test.each<[Partial<SignUpFacts>, member: string, publisher: string]>([
  [{}, '我要报名', '我要报名 终止报名'],
  [{ ...entered, ...full, EndTime: 100 }, '已结束', '已结束'],
  [{ ...entered, ...full }, '我已报名', '我已报名 终止报名'],
  [{ ...entered, ...stopped }, '我已报名', '我已报名 报名已终止'],
  [{ UserCanSign: 0, ...full }, '限本支部报名', '限本支部报名 终止报名'],
  [{ UserCanSign: 0, ...stopped }, '限本支部报名', '限本支部报名 报名已终止'],
  [{ ...full, ...stopped }, '报名已满', '报名已满'],
  [stopped, '报名时间已终止', '报名已终止'],
])('with %j a member sees %s, the publisher %s', (facts, member, publisher) => {
  // Joined by spaces, the labels of one footer compare as a single text.
  const seen = (IsPublisher: number) => signUpArea({ ...open, ...facts, IsPublisher }).join(' ')
  expect([seen(0), seen(1)]).toEqual([member, publisher])
})
