import type { APIRequestContext, Page } from '@playwright/test'
import type { Fault } from './frame/faults'
import type { Received, Sms, Wishes } from './frame/world'

/** Lets a test control its own world. Takes the page or its context's `request`: both send the cookie of that world. */
export function control(through: Page | APIRequestContext) {
  const request = 'request' in through ? through.request : through
  const tell = async <Reply>(operation: string, data: object = {}): Promise<Reply> => {
    const response = await request.post(`/sandbox/control/${operation}`, { data })
    return response.json()
  }
  return {
    /** Makes addresses that contain `path` fail, wait, or never answer. */
    fault: (path: string, fault: Omit<Fault, 'path'>) => tell<void>('fault', { path, ...fault }),
    clearFaults: () => tell<void>('clear'),
    /** Lets the requests that are held be answered, and tells how many they were. */
    release: async () => (await tell<{ count: number }>('release')).count,
    /** The last code sent to the phone by SMS. */
    smsCode: async (phone: string) => (await tell<Sms[]>('sms', { phone })).at(-1)?.code ?? '',
    /** What the services received at addresses that contain `path`, oldest first. */
    requests: (path = '') => tell<Received[]>('requests', { path }),
    /** Sets the services' time, which runs on from there. The page's clock must be set as well. */
    clock: (now: Date | number) => tell<void>('clock', { now: Number(now) }),
    /** Moves a member to another branch, as the committee above does. */
    move: (phone: string, OrganizID: number) => tell<void>('move', { phone, OrganizID }),
    /** Starts a new world with fresh data, as the `wishes` ask. Its time stays unless they set it. */
    reset: (wishes: Wishes = {}) => tell<void>('reset', wishes),
  }
}
