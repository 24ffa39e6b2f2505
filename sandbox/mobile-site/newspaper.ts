import { readPicture } from '../files/pictures'
import type { Routes } from '../frame/call'

export const routes: Routes = {
  '/Uploads/Advertise/0/mobile-news-face.jpg': () => readPicture('poster-4.jpg'),
}
