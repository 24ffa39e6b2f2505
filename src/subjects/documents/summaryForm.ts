/*
 * Publishes a study summary, with the GUID and title of the studied document or with empty ones.
 * Uploaded files are first turned into `FileEntity` records, which the form holds until `send`
 * joins their relative paths into strings. Title and content are encoded with `utf16toEntities` on
 * the way out.
 */
import { reactive, ref } from 'vue'
import { usePublishForm } from '@/components/publish/form'
import { KIVO_SITE_ID } from '@/core/constants'
import { getPartyMemberInfo } from '@/core/records'
import { useRequests } from '@/core/requests'
import { utf16toEntities } from '@/core/texts'
import { type BackendUploadedFile, type FileEntity, uploadTo, useUploadEndpoints } from '@/core/uploads'
import { useWindow } from '@/runtime/window'
import { useDocumentEndpoints } from './endpoints'
import type { PartyDocumentItem } from './records'

/**
 * Renames the upload service's fields. `RelativeUrl` must be filled, since `send` passes on
 * nothing else of a file.
 */
const asEntity = ({ FileID, FileName, FilePath, FileSuffix, SavePath }: BackendUploadedFile): FileEntity => ({
  FileID,
  FileName,
  FileUrl: FilePath,
  FileType: FileSuffix,
  RelativeUrl: SavePath,
})

/**
 * Two files saved as a/1.png and a/2.png give 'a/1.png|a/2.png'; no files give an empty string.
 */
const paths = (files: FileEntity[]) => files.map(({ RelativeUrl }) => RelativeUrl).join('|')

/** The form for a study summary, on a document or on none. Its service takes no user token. */
export function useSummaryForm(studied: Partial<PartyDocumentItem>) {
  const win = useWindow()
  const { doPost } = useRequests()
  const { KIVO_POST_DOC_XD_API } = useDocumentEndpoints()
  const { KIVO_UPLOAD_FILE_API: address } = useUploadEndpoints()
  const title = ref('')
  // `reactive` unwraps the ref, so `fields.title` and `title.value` are the same value, and a
  // change to either shows in both.
  const fields = reactive({ title })

  // With the GUID 'A1' the draft key ends in '_content_A1'. Without a document `filter` drops the
  // missing part, and all such summaries share the bare key.
  const form = usePublishForm({
    // Notes on one document aren't offered for another.
    draftKey: ['user_cache_wjxx_xxxd_content', studied.DocumentGUID].filter(Boolean).join('_'),
    fields,
    pictures: { upload: uploadTo(win, address, { FolderName: 'images' }, 'FileName', asEntity) },
    attachments: {
      upload: uploadTo(win, address, { FolderName: 'accessory' }, 'AccessoryName', (row, { size }) => ({
        ...asEntity(row),
        FileSize: size,
      })),
    },
    checks: ({ text }) => [[!title.value.trim() || !text, '标题或内容不能为空']],
    waiting: '正在发布...',
    // No page lists the summaries, so the user can't look there after a time-out.
    lookIn: undefined,
    send({ content, pictures, attachments }) {
      // Read at sending, not when the form opens; without a member record the fields go out empty.
      const member = getPartyMemberInfo()
      return doPost(KIVO_POST_DOC_XD_API, {
        documentGuid: studied.DocumentGUID ?? '',
        documentTitle: studied.DocumentTitle ?? '',
        organizId: member?.OrganizID ?? '',
        organizCode: member?.OrganizCode ?? '',
        organizName: member?.OrganizName ?? '',
        partyMemberGuid: member?.PartyMemberGUID ?? '',
        trueName: member?.TrueName ?? '',
        newsTitle: utf16toEntities(title.value.trim()),
        newsContent: utf16toEntities(content),
        isPublic: 0,
        imgFileList: paths(pictures),
        themeImgUrl: pictures[0]?.RelativeUrl ?? '',
        attachFileList: paths(attachments),
        siteId: KIVO_SITE_ID,
      })
    },
    done() {
      win.toast('发布成功!')
      win.close()
    },
  })

  return { title, form }
}
