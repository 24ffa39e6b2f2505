import type { Compression } from '@/runtime/pictures'

const MIB = 1024 * 1024

/** A `compression` that keeps more detail than the usual one. Larger files are compressed more. */
export const PhotoSizeTiers = (size: number): Compression => ({
  scale: size < 3 * MIB ? 0.5 : 0.4,
  quality: size < 4 * MIB ? 50 : 45,
  asJpeg: true,
})
