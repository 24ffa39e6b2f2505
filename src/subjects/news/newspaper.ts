import { useServices } from '@/core/services'

/** Every issue of the phone newspaper has the same cover. */
export const useNewspaperCover = () =>
  `${useServices().bases.MORU_WAP_URL}/Uploads/Advertise/0/mobile-news-face.jpg`
