/*
 * Draws an icon on demand as an SVG: the line path found under the requested name, on a tinted
 * square that leaves 10 units around the area from 0 to 24.
 */
import { type IconName, lineIcons } from '@/components/icons'
import { Sent, type Routes } from '../frame/call'

export const routes: Routes = {
  /** The picture of a service column. */
  'uploads/icons/:name.svg': ({ params }) =>
    new Sent(
      'image/svg+xml',
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-10 -10 44 44"><path d="M-10-10h44v44h-44z" fill="#fcefed"/>
<path d="${lineIcons[params.name as IconName]}" fill="none" stroke="#d33d3c" stroke-width="1.75" stroke-linecap="round" stroke-linejoin="round"/></svg>`,
    ),
}
