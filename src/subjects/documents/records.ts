import type { FileEntity } from '@/core/uploads'

/** A document for the members of a branch to read and sign. Titles and texts are markup. */
export interface PartyDocumentItem {
  DocumentGUID: string
  DocumentID?: number
  DocumentTitle: string
  DocumentIntor?: string
  DocumentNumber?: string
  HeadTitle?: string
  DocumentContent?: string
  PostTime: number
  IsSign?: number
  IsExample?: number
  IsPublic?: number
  Guid?: string
  ContentUrl: string
  PageUrl?: string
  PublishUserName?: string
  PublishOrganName?: string
  PublishOrganizName?: string
  PublishOrganizationCode?: string
  FileEntityList?: FileEntity[]
  AttachEntityList?: FileEntity[]
}
