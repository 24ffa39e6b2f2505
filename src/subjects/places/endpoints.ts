import { settings } from '@/core/settings'
import { at } from '@/runtime/address'
import type { District, Poi } from './records'

/** The map service's envelope: `status` is 1, or `info` tells why not. */
export interface MapReply {
  status: number | string
  info?: string
}

export interface PlacesReply extends MapReply {
  count?: number | string
  pois?: Poi[]
}

interface AddressReply extends MapReply {
  regeocode?: {
    formatted_address?: string
    addressComponent?: Partial<Record<'province' | 'city' | 'district' | 'adcode' | 'citycode', string>>
    /** The parks, schools, estates and the like that contain the point. */
    aois?: Pick<Poi, 'name' | 'location'>[]
  }
}

/** Every request carries the `key` of the settings. */
export function mapEndpoints() {
  const { service } = settings().map
  return {
    PLACES_AROUND_API: at<PlacesReply>(service, '/v3/place/around'),
    PLACES_NAMED_API: at<PlacesReply>(service, '/v3/place/text'),
    ADDRESS_API: at<AddressReply>(service, '/v3/geocode/regeo'),
    DISTRICTS_API: at<MapReply & { districts?: District[] }>(service, '/v3/config/district'),
  }
}
