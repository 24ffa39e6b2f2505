/*
 * Holds votes within a branch: administrators create and delete them, members list them and cast
 * tickets. Handlers that look up an existing vote or option start from ofBranch, so other
 * branches' votes seem not to exist. Tickets are stored under the options, and totals, the count
 * of voters and whether the caller has voted are all derived from them.
 */
import { randomUUID } from 'node:crypto'
import { posterUrl } from '../files/templates'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, one, paged } from '../frame/replies'
import { signedInAdministrator, signedInMember } from '../frame/rights'
import { found, takeOut } from '../frame/rows'
import { timeIn } from '../frame/times'
import { pictureUrl } from '../frame/uploads'
import { useVotes, type Vote } from '../seed/votes'

function ofBranch(call: Call) {
  const { branch } = signedInMember(call).member
  return useVotes(call.world).filter((vote) => vote.branch === branch)
}

function requestedVote(call: Call) {
  return found(
    ofBranch(call).find(({ guid }) => guid === call.text('VoteGuid')),
    '投票不存在',
  )
}

/**
 * A voter appears once for each ticket, so someone who chose two options is listed twice.
 */
const votersOf = ({ options }: Vote) => options.flatMap(({ tickets }) => tickets.map(({ voter }) => voter))

/**
 * If one member picks two options and another picks one, TicketNumber is 3 and PeopleNumber is 2,
 * because the Set folds repeated voters.
 */
const record = (call: Call, vote: Vote) => ({
  Guid: vote.guid,
  VoteTitle: vote.title,
  VoteThemUrl: posterUrl(call, vote.picture),
  VoteDesc: vote.description,
  VoteType: flag(vote.multiple),
  MaxItem: vote.most,
  StartTime: vote.start,
  EndTime: vote.end,
  PeopleNumber: new Set(votersOf(vote)).size,
  TicketNumber: votersOf(vote).length,
  IsTrueName: flag(vote.named),
  IsVote: flag(votersOf(vote).includes(signedInMember(call))),
  ContentUrl: '',
  IsExample: 0,
  VoteItemEntityList: vote.options.map(({ guid, title, tickets }) => ({
    VoteItemGuid: guid,
    VoteItemTitle: title,
    VoteItemThemUrl: '',
    TicketNumber: tickets.length,
  })),
})

export const routes: Routes = {
  '/moru/v1/get/vote/list': (call) => {
    const votes = ofBranch(call)
    return paged(call, votes, (vote) => record(call, vote))
  },
  '/moru/v1/get/vote/id': (call) => ({
    ...one(record(call, requestedVote(call))),
    SystemTime: call.world.now(),
  }),
  '/moru/v1/post/vote': (call) => {
    const { branch } = signedInAdministrator(call).member
    call.need('VoteTitle', 'VoteDesc', 'EndTime', 'VoteItemEntityList')
    // Without a MaxItem a voter may choose one option. Options get their guids here, and later
    // requests name them by those guids.
    useVotes(call.world).unshift({
      guid: randomUUID(),
      branch,
      title: call.text('VoteTitle'),
      picture: call.text('VoteThemUrl'),
      description: call.text('VoteDesc'),
      multiple: call.number('VoteType') === 1,
      most: call.number('MaxItem', 1),
      named: call.number('IsTrueName') === 1,
      start: timeIn(call.text('StartTime')),
      end: timeIn(call.text('EndTime')),
      options: call
        .list<{ VoteItemTitle: string }>('VoteItemEntityList')
        .map(({ VoteItemTitle }) => ({ guid: randomUUID(), title: VoteItemTitle, tickets: [] })),
    })
    return done
  },
  '/moru/v1/post/vote/id': (call) => {
    const [voter, vote, time] = [signedInMember(call), requestedVote(call), call.world.now()]
    const sent = call.list<{ VoteItemGuid: string }>('VoteItemEntityList')
    // Filtering the vote's own options, not the sent list, drops unknown guids and counts a
    // repeated one once.
    const chosen = vote.options.filter(({ guid }) => sent.some(({ VoteItemGuid }) => VoteItemGuid === guid))
    // The end is exclusive: a ticket cast at exactly vote.end is refused.
    if (vote.end <= time) throw new Refusal('投票已结束')
    if (votersOf(vote).includes(voter)) throw new Refusal('您已投过票')
    // With a limit of 2, one or two options pass, while none or three are refused.
    if (!chosen.length || chosen.length > vote.most) throw new Refusal('选项个数不正确')
    // The checks are all done by now, so a refused vote leaves no partial tickets. The chosen
    // options share one time.
    for (const { tickets } of chosen) tickets.push({ voter, time })
    return done
  },
  '/moru/v1/get/vote/record/list': (call) => {
    // Options of unnamed votes are left out here, so asking who chose one gives the same 404 as an
    // unknown option and the voters stay undisclosed.
    const option = ofBranch(call)
      .flatMap(({ named, options }) => (named ? options : []))
      .find(({ guid }) => guid === call.text('VoteItemGuid'))
    if (!option) throw new Refusal('投票选项不存在', 404)
    // Tickets are appended as they come, so the reversed copy shows the latest first without
    // touching the stored order.
    const rows = option.tickets.toReversed().map(({ voter, time }) => ({
      TrueName: voter.name,
      HeadPhotoUrl: pictureUrl(call, voter.headPhoto),
      VoteTime: time,
    }))
    return paged(call, rows)
  },
  '/moru/v1/delete/vote/id': (call) => {
    signedInAdministrator(call)
    const votes = useVotes(call.world)
    takeOut(votes, requestedVote(call))
    return done
  },
}
