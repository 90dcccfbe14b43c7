// The stage: a creature in its ring above a name card. The living pedestal finds its parts by their ids.
import './creature-stage.css';
import { type CreatureRecord, displayName } from '../../../base/save';
import { restartClass } from '../../../base/ui/dom-writes';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML, typeIconHTML } from '../../../base/ui/markup';
import { rich } from '../../../base/ui/rich-text';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { fmtInt, t } from '../../../game/core/texts';
import { speciesOf } from '../../../game/rules/combat';
import { TYPES } from '../../../game/rules/creatures';
import { takeLeadPulse } from '../pickers/lead';

interface StageOptions {
  creature: CreatureRecord;
  power: number;
  onTap(event: Event): void;
  /** Floats over the creature. */
  above?: Content;
  /** On the name card: over the name, under it, and after the numbers. */
  owner?: Content;
  title?: Content;
  facts?: Content;
}

const onPedestal = new WeakSet<HTMLImageElement>();

export function stageHTML({ creature, power, onTap, above, owner, title, facts }: StageOptions): Markup {
  const { type } = speciesOf(creature);
  const level = rich('mm.roster.level', { n: html`<b>${fmtInt(creature.lvl)}</b>` });
  return html`<div class="stage ${creature.prism ? 'prism' : ''}" style="--tc:${TYPES[type].color}">
    <button type="button" id="pickCircle" class="ring" aria-label=${t('duel.pick.title')} @click=${onTap}>
      <span id="pcArt">${creatureArtHTML(creature, { isEager: true })}</span>
    </button>
    ${above}
    <div id="namecardMain" class="plate" @click=${onTap}>
      ${owner}<span id="pcName">${displayName(creature)}</span>${title}
      <span id="pcMeta">
        <span>${typeIconHTML(type, 19)} ${level}</span><span>${icon('barbell', 18)} <b>${fmtInt(power)}</b></span>${facts}
      </span>
    </div>
  </div>`;
}

/** After a drawing. An unchanged picture is the same element, and its pedestal breathes on undisturbed. */
export function enlivenStage(root: HTMLElement, pedestalKey?: string): void {
  const ring = root.querySelector<HTMLElement>('#pickCircle');
  const image = ring?.querySelector<HTMLImageElement>('img.creature-art');
  if (ring && takeLeadPulse()) restartClass(ring, 'is-selpulse');
  if (!image || !pedestalKey || onPedestal.has(image)) return;
  onPedestal.add(image);
  attempt('home.pedestal', () => MV.MVPedestal?.attach(image, { key: pedestalKey }));
}

/** The pedestal may have been given to a match meanwhile, so a new visit asks for it again. */
export function forgetPedestal(root: HTMLElement): void {
  for (const image of root.querySelectorAll('img')) onPedestal.delete(image);
}
