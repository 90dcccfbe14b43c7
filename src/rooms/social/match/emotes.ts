// The six things that can be said in a match. Only the index travels.
import { type Content, html } from '../../../base/ui/html';
import { type IconName, icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';

export type Emote = (typeof EMOTES)[number];

/** `plain` stands in for the picture while `emoteArt` is off. */
export const EMOTES = [
  { id: 'hi', colour: '#0ea5e9', plain: 'friends' },
  { id: 'gg', colour: '#d97706', plain: 'trophy' },
  { id: 'nice', colour: '#16a34a', plain: 'star' },
  { id: 'oops', colour: '#7c3aed', plain: 'warning' },
  { id: 'haha', colour: '#ea580c', plain: 'burst' },
  { id: 'thanks', colour: '#e11d48', plain: 'heart' },
] as const satisfies readonly { id: string; colour: string; plain: IconName }[];

export function emoteHTML({ id, plain }: Emote, size: number): Content {
  const picture = funFlags.on('emoteArt') ? iconImageHTML(`emote/${id}`, size) : icon(plain, size);
  return html`${picture}<b>${t(`emote.label.${id}`)}</b>`;
}
