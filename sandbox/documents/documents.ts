/*
 * Lets administrators send documents to members of their branch and delete them, and lets members
 * list, read and thereby sign them. The handlers work on one collection per world, in which a
 * document carries its own readers and the guids of those who signed. `row` makes the record
 * shared by list and detail, seen from one member's side.
 */
import type { FileEntity } from '@/core/uploads'
import { Refusal, type Call, type Routes } from '../frame/call'
import { plainText } from '../frame/html'
import { done, one, pageOrNoMore } from '../frame/replies'
import { allow, caller, ownBranch, signedInAdministrator, signedInMember } from '../frame/rights'
import { found, takeOut } from '../frame/rows'
import { served } from '../frame/uploads'
import { useDocuments, type PartyDocument } from '../seed/documents'
import { guid } from '../seed/identifiers'
import type { MemberPerson } from '../seed/people'

/**
 * An empty `readers` list means the whole branch; otherwise only the members named in it pass.
 */
const forReader =
  ({ guid, member }: MemberPerson) =>
  ({ branch, readers }: PartyDocument) =>
    branch === member.branch && (!readers.length || readers.includes(guid))

/**
 * `IsSign` depends on `me`, so a record fits one reader only. The intro is cut to 80 characters
 * after the tags are gone, so no tag is cut in half.
 */
function row(call: Call, me: MemberPerson, document: PartyDocument) {
  return {
    DocumentGUID: document.guid,
    Guid: document.guid,
    DocumentID: document.id,
    DocumentTitle: document.title,
    DocumentIntor: plainText(document.content).slice(0, 80),
    DocumentNumber: document.number,
    HeadTitle: document.heading,
    PostTime: document.time,
    IsSign: document.signed.has(me.guid) ? 1 : 0,
    IsExample: document.example ? 1 : 0,
    IsPublic: 0,
    ContentUrl: encodeURIComponent(`${call.base}/documents/moru/v1/get/documentdetail/guid`),
    PublishUserName: document.publisher,
    PublishOrganName: document.publisher,
    PublishOrganizName: document.publisher,
    PublishOrganizationCode: document.branch.OrganizCode,
  }
}

function find(call: Call) {
  return found(
    useDocuments(call.world).find((one) => one.guid === call.text('Guid')),
    '文件不存在或已删除',
  )
}

/**
 * The `TypeID` that hides what the reader has signed; with other values, or none, signed documents
 * are listed too.
 */
const UNSIGNED = 1

export const routes: Routes = {
  '/moru/v1/get/documentdetail/list': (call) => {
    const me = signedInMember(call)
    const word = call.text('KeyWord')
    // An unsent `KeyWord` is the empty text, which each title includes. `filter` makes a new
    // array, so sorting newest first leaves the world's own order alone.
    const rows = useDocuments(call.world)
      .filter(forReader(me))
      .filter(
        ({ title, signed }) =>
          title.includes(word) && !(call.number('TypeID') === UNSIGNED && signed.has(me.guid)),
      )
      .sort((one, other) => other.time - one.time)
    return pageOrNoMore(call, rows, (one) => row(call, me, one))
  },
  /** Members sign a document by reading it. */
  '/moru/v1/get/documentdetail/guid': (call) => {
    const document = find(call)
    // The page for samples asks for a document as if it were news, without a user.
    if (document.example && !caller(call)) {
      allow(call, 'COMMON_TOKEN')
      return one({ NewsTitle: document.title, NewsContent: document.content })
    }
    const me = signedInMember(call)
    ownBranch(me, document.branch.OrganizID)
    // Must come before `row`, so that this same reply already shows the document as signed. The
    // set ignores a second reading.
    if (call.text('PartyMemberGUID') === me.guid) document.signed.add(me.guid)
    return one({
      ...row(call, me, document),
      DocumentContent: document.content,
      FileEntityList: served(call, document.pictures),
      AttachEntityList: served(call, document.attachments),
    })
  },
  '/moru/v1/delete/document/guid': (call) => {
    const document = find(call)
    // The branch to compare is the document's, so the lookup has to come before this check.
    ownBranch(signedInAdministrator(call), document.branch.OrganizID)
    const documents = useDocuments(call.world)
    takeOut(documents, document)
    return done
  },
  '/moru/v1/post/detaildocument/paytymember': (call) => {
    const { name, member } = signedInAdministrator(call)
    call.need('DocumentTitle')
    const documents = useDocuments(call.world)
    const readers = call.list<{ MemberGUID: string }>('DetailMemberList').map(({ MemberGUID }) => MemberGUID)
    // `forReader` would take an empty list as the whole branch, so the receivers must be named.
    if (!readers.length) throw new Refusal('请选择接收人')
    // Branch and publisher come from the signed-in administrator, not from sent fields. With 12
    // documents held, the new id is 90012.
    documents.push({
      id: 90_000 + documents.length,
      guid: guid(`document ${documents.length} ${call.world.now()}`),
      branch: member.branch,
      title: call.text('DocumentTitle'),
      number: call.text('DocumentNumber'),
      heading: call.text('RedHead'),
      content: call.text('Summary'),
      publisher: name,
      time: call.world.now(),
      readers,
      signed: new Set(),
      pictures: call.list<FileEntity>('FileEntityList'),
      attachments: call.list<FileEntity>('AttachEntityList'),
      example: false,
    })
    return done
  },
}
