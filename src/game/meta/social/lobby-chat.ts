// The party's chat without a screen: which phrases are offered, and who is typing.
import { commaList } from '../../core/lists';
import { t, td } from '../../core/texts';
import { type ChatPreset, type ChatSituation, chatPresets } from './chat-presets';

/**
 * `lapseMs` is an exclusive limit in `TypingTracker.typing`: a change 8999 ms old still counts,
 * one 9000 ms old does not.
 */
export const TYPING = { refreshMs: 4000, idleMs: 5000, lapseMs: 9000 };

export function availablePresets(disabled: readonly string[]): ChatPreset[] {
  return chatPresets.PRESETS.filter(({ id, off }) => !off && !disabled.includes(id));
}

export function presetText({ id, text }: ChatPreset): string {
  // The key has hyphens where the id has underscores: `no_thanks` is looked up as
  // `chat.preset.no-thanks`.
  return td(`chat.preset.${id.replaceAll('_', '-')}`, text);
}

/** A preset reads in the player's own language, whatever the sender's was. */
export function messageText({ presetId, text }: { presetId?: string; text: string }): string {
  const preset = chatPresets.get(presetId);
  return preset ? presetText(preset) : text;
}

/** Best first. Finds a phrase by its English words too. */
export function searchPresets(presets: readonly ChatPreset[], typed: string): ChatPreset[] {
  // An empty query is the start of every wording, so all phrases score 3 and keep their given
  // order.
  const query = typed.trim().toLowerCase();
  const scoreOf = (preset: ChatPreset) => {
    const wordings = [preset.text, presetText(preset)].map((text) => text.toLowerCase());
    const category = chatPresets.CATEGORIES.find(({ id }) => id === preset.cat)?.label ?? '';
    // The position of the last true test is the score: 3 for the start of a wording, 2 for inside
    // it, 1 for a keyword, 0 for the category and -1 for no match. A stronger test must therefore
    // stand further down.
    return [
      category.toLowerCase().startsWith(query),
      preset.kw?.split(' ').some((word) => word.startsWith(query)),
      wordings.some((text) => text.includes(query)),
      wordings.some((text) => text.startsWith(query)),
    ].lastIndexOf(true);
  };
  // The sort is stable, so equal scores keep the list's order, and it works on the filtered copy,
  // not on the caller's array.
  return presets.filter((preset) => scoreOf(preset) >= 0).sort((one, other) => scoreOf(other) - scoreOf(one));
}

export function presetsByIds(presets: readonly ChatPreset[], ids: readonly string[]): ChatPreset[] {
  // The result follows the order of `ids`; an id without a preset in the list drops out.
  return ids.flatMap((wanted) => presets.find(({ id }) => id === wanted) ?? []);
}

export function suggestedPresets(
  presets: readonly ChatPreset[],
  situation: ChatSituation,
  recentIds: readonly string[],
  most: number,
): ChatPreset[] {
  const fitting = presets.filter(({ ctx }) => ctx?.includes(situation));
  // The set keeps the first place of a repeated phrase. This works by identity, as both parts hold
  // the same objects from `presets`.
  return [...new Set([...fitting, ...presetsByIds(presets, recentIds)])].slice(0, most);
}

export function typingLabel(names: readonly string[]): string {
  const last = names.at(-1);
  if (last === undefined) return '';
  if (names.length === 1) return t('chat.typing.one', { name: last });
  return t('chat.typing.many', { names: commaList(names.slice(0, -1)), last });
}

/** A member types while their mark keeps changing. Marks are never read as times, so clocks need not agree. */
export class TypingTracker {
  private marks: ReadonlyMap<string, number> = new Map();
  /**
   * When each mark was last seen to change, on the caller's own clock.
   */
  private readonly since = new Map<string, number>();

  update(marks: ReadonlyMap<string, number>, now: number): void {
    for (const uid of this.since.keys()) if (!marks.get(uid)) this.since.delete(uid);
    for (const [uid, mark] of marks) {
      // A mark seen for the first time is only remembered, since it may be old. A step from 0 to 7
      // does count as a change.
      if (mark && this.marks.has(uid) && this.marks.get(uid) !== mark) this.since.set(uid, now);
    }
    // The map is kept, not copied, so each call needs a new one: changing the same map in place
    // would hide every difference.
    this.marks = marks;
  }

  heard(uid: string): void {
    // The remembered mark stays, so the same mark in the next update does not show them as typing
    // again.
    this.since.delete(uid);
  }

  typing(now: number): string[] {
    return [...this.since].filter(([, since]) => now - since < TYPING.lapseMs).map(([uid]) => uid);
  }
}
