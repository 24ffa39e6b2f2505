import { BLOCK, toDegrees, toPixels } from '../sandbox/seed/town'
import settings from '../public/settings.json' with { type: 'json' }

const middle = toPixels(settings.map.centre)
const { lng, lat } = toDegrees({ x: middle.x + BLOCK / 2, y: middle.y - BLOCK / 3 })

/** For `test.use`: the phone tells its position, which is at the door of "临江村党群服务中心". */
export const IN_TOWN = {
  // Whatever isn't named is refused.
  permissions: ['geolocation', 'camera'],
  geolocation: { longitude: lng, latitude: lat },
}
