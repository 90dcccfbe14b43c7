// The creature over the whole screen: alive where that can be had, else as its picture.
import { type CreatureRecord, creatureNick, displayName } from '../../../base/save';
import { artStageFor } from '../../../base/ui/art/creature-pictures';
import { habitatArt } from '../../../base/ui/art/habitat';
import { prismaticArtHTML } from '../../../base/ui/art/prismatic';
import { html } from '../../../base/ui/html';
import { creatureArtHTML, RARITY_LABEL } from '../../../base/ui/markup';
import { closeButtonHTML, type Layer, openLayer } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { SPECIES, TYPES, typeColour } from '../../../game/rules/creatures';
import { cry } from '../common/looks';
import { starsHTML } from './identity';

/**
 * Shows one creature over the whole screen. It cries first, then asks the 3D host to open its full
 * view with a name, a line of facts, a colour and a reaction to gestures. If that gives no truthy
 * answer, openFlat builds a layer with the picture instead and receives the same line of facts.
 * The cry comes before the attempt, so it is heard once whichever way is taken.
 */
export function openShowcase(creature: CreatureRecord): void {
  const { sp, stage } = creature;
  const { type, rarity } = SPECIES[sp];
  const sub = t('creature.showcase.sub', {
    type: TYPES[type].name,
    rarity: RARITY_LABEL[rarity],
    n: stage + 1,
  });
  // The host receives plain text, so the stars are written as characters. Stage 2 adds two of
  // them; at stage 0 the trim removes the space left over.
  const name = `${displayName(creature)} ${'★'.repeat(stage)}`.trim();
  const options = { name, sub, color: typeColour(sp), onGesture: () => cry(creature) };
  cry(creature);
  // Without a host the optional call gives undefined, which leads to the flat picture just as a
  // refusal does.
  if (!attempt('showcase.open', () => MV.MVPedestal3D?.openFull(sp, artStageFor(creature), options)))
    openFlat(creature, sub);
}

function openFlat(creature: CreatureRecord, sub: string): void {
  const { sp, stage, prism } = creature;
  const nickname = creatureNick(creature);
  // The prismatic picture goes by artStageFor, while the stars count the creature's own stage. The
  // nickname has its own line here, which the full 3D view is not given.
  const content = ({
    close,
  }: Layer) => html`<div class="modal cd2-flat-showcase" style="--tc:${typeColour(sp)}">
    ${closeButtonHTML(close)}
    <img class="cd2-flat-land" src=${habitatArt(SPECIES[sp].type)} alt="">
    <div class="cd2-flat-art">${prism ? prismaticArtHTML(sp, artStageFor(creature)) : creatureArtHTML(creature, { className: 'breathe', isEager: true })}</div>
    <h2>${displayName(creature)} ${stage > 0 && starsHTML(stage)}</h2>
    ${nickname && html`<p>${t('creature.nick.quoted', { name: nickname })}</p>`}
    <p class="sub">${sub}</p>
  </div>`;
  openLayer({ content });
}
