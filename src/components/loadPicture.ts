import { LOADING, NO_NETWORK, SYSTEM_ERROR } from '@/core/messages'
import { isDenial } from './denial'

/** The picture class that goes with a list-state text; a reply's own text counts as "nothing here". */
export function loadPicture(text: string) {
  switch (text) {
    case LOADING:
      return 'loaderrs'
    case SYSTEM_ERROR:
      return 'sySTEM_ERROR'
    case NO_NETWORK:
      return 'no_NETWORK'
    default:
      return isDenial(text) ? 'locked' : 'no_data'
  }
}
