/** Whether the new version is greater. A part with more digits counts as greater: 1.02 follows 1.2. */
export function versionfunegt(old = '', fresh = '') {
  if (!old || !fresh) return false
  const [olds, news] = [old.split('.', 4), fresh.split('.', 4)]
  for (const [place, part] of news.entries()) {
    const before = olds[place]
    if (before === undefined) break
    if (parseInt(part) > parseInt(before) || part.length > before.length) return true
    if (parseInt(part) < parseInt(before)) return false
  }
  return news.length > olds.length && fresh.startsWith(old)
}
