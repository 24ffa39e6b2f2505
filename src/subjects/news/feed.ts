/*
 * Serves the recommended feed at both ends: `feedReader` builds the identity fields for the
 * request, and `useFeedOpener` opens a tapped row. Opening first marks the row as read and then
 * chooses the page by `DataType`. The user's records are read afresh on each call of `feedReader`,
 * so a change of account shows in the next request.
 */
import { getPartyMemberInfo, getSystemUrlEntityList, getUserEntity } from '@/core/records'
import { hasMemberRole } from '@/core/roles'
import { settings } from '@/core/settings'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { _IDENTIFER_DWGK, _IDENTIFER_SHYK } from '@/subjects/branchNews/constants'
import { openNewsDetail } from '@/subjects/branchNews/windows'
import { useNewsOpener } from './openNews'
import { feedMark, markRead, newspaperMark } from './readMarks'
import type { RecommendFeedItem } from './records'
import { openTopic } from './windows'

/** Who asks for the feed, in the fields that the service expects. */
export function feedReader() {
  const user = getUserEntity()
  // Without a user entity the roles are '00'; an entity whose roles are missing gives an empty
  // string instead.
  const roles = user?.EntityT ? String(user.EntityT.Roles ?? '') : '00'
  // Only a member sends their own token and branch code. Everybody else uses the general news
  // token and an empty branch code.
  const isMember = hasMemberRole()
  const own = getSystemUrlEntityList()
  return {
    token: isMember ? (user?.Token ?? '') : settings().tokens.NEWS_API_MORU_TOKEN_V3,
    userID: user?.EntityT?.Guid ?? '',
    userName: user?.EntityT?.LoginName ?? '',
    regionID: own?.RegionID ?? '',
    orgCode: (isMember && getPartyMemberInfo()?.OrganizCode) || '',
    roleID: roles,
    url: own?.gudoapiurl ?? '',
  }
}

/** Opens a tapped row of the feed, by its kind. */
export function useFeedOpener() {
  const win = useWindow()
  const openNews = useNewsOpener()

  function openVideo(item: RecommendFeedItem) {
    // Stored before the window opens, so that the details are already there when the video page
    // starts.
    cache.set('videoinfo', {
      Id: item.Id,
      ResourceName: item.NewsTitle,
      Intro: item.NewsIntro,
      CoverUrl: item.ThemePic,
      CreateTime: item.AddTime,
      ScanTimes: item.NewsClicks,
    })
    win.open('home/splb/video_player_main', {
      videoId: item.Id,
      videoColumnId: item.ClassId,
      videoThemePic: item.ThemePic,
    })
  }

  const openBranchNews = ({ Guid = '', ContentUrl = '' }: RecommendFeedItem, NewsType: string) =>
    openNewsDetail(win, { Guid, NewsType, ContentUrl })

  return (item: RecommendFeedItem) => {
    // Marking comes before the choice of page, so a row whose kind has no case below still counts
    // as read, although nothing opens.
    markRead(item, feedMark)
    const title = item.NewsTitle
    switch (item.DataType) {
      case 'xfzx':
        return openNews(item, { title })
      case 'ycjy':
      case 'lxyz':
        return openVideo(item)
      case 'dwgk':
        return openBranchNews(item, _IDENTIFER_DWGK)
      case 'shyk':
        return openBranchNews(item, _IDENTIFER_SHYK)
      case 'moru_zt':
        // The feed has the topic's name in `NewsTitle`, so it is passed on as `ClassName`.
        return openTopic(win, { ...item, ClassName: title })
      case 'sjb':
        // An issue gets a second mark under the newspaper's own key. For class 196 and Id 5,
        // `feedMark` gives `ajax_cache_sjb1965`, while this one is `ajax_cache_sjb_5`.
        cache.set(newspaperMark(item), item.Id)
        // A newspaper issue is always a text page, whatever its `PageType`.
        return openNews({ ...item, PageType: 0 }, { title })
      case 'jgdj':
        return win.open('public/webview', { mytitle: title, myurl: item.LinkUrl ?? '' })
    }
  }
}
