// The player's fighter on its plinth, which stands in the landscape behind the friendly rooms.
import '../../ready/ready.css';
import { displayName } from '../../../../base/save';
import { artStageFor } from '../../../../base/ui/art/creature-pictures';
import { type Content, html, type Markup } from '../../../../base/ui/html';
import { speciesArtHTML } from '../../../../base/ui/markup';
import { MV } from '../../../../game/core/registry';
import { type SpeciesId, typeColour } from '../../../../game/rules/creatures';

interface StandingFighter {
  sp: SpeciesId;
  stage?: number;
}

const onPedestal = new WeakSet<HTMLImageElement>();

/** `below` stands at the foot of the plinth. */
export function standHTML(fighter: StandingFighter, below: Content): Markup {
  const picture = { alt: displayName(fighter), isEager: true };
  return html`<div class="room-hero" style="--tc:${typeColour(fighter.sp)}">
    <span class="ready-stand">${speciesArtHTML(fighter.sp, artStageFor(fighter), picture)}</span>${below}
  </div>`;
}

/** For a screen's `afterRender`: the picture comes alive where there is a viewer for it. */
export function bringToLife(root: HTMLElement): void {
  const image = root.querySelector<HTMLImageElement>('.ready-stand > img');
  if (!image || onPedestal.has(image)) return;
  onPedestal.add(image);
  MV.MVPedestal?.attach(image, { key: 'ready' });
}
