/*
 * Keeps the files of a call and answers with one record per file, renaming the kept file's fields
 * to those of this service.
 */
import type { Routes } from '../frame/call'
import { many } from '../frame/replies'
import { allow } from '../frame/rights'
import { keepFile } from '../frame/uploads'

export const routes: Routes = {
  'kovi/post/upload': (call) => {
    // Comes first, so that a refused call keeps no file.
    allow(call, 'KIVO_TOKEN')
    const files = call.files.map((file) => keepFile(call, file))
    return many(
      files.map(({ FileID, FileName, FileUrl, FileType, RelativeUrl }) => ({
        FileID,
        FileName,
        FilePath: FileUrl,
        FileSuffix: FileType,
        SavePath: RelativeUrl,
      })),
    )
  },
}
