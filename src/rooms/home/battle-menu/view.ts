// The battle menu: the lead creature and the player's record beside everything there is to play.
import './battle-menu.css';
import { assetUrl } from '../../../base/platform/assets';
import { leadCreature, S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { rankCrestHTML, screenHeader, trophyIconHTML, withDots } from '../../../base/ui/markup';
import type { Screen } from '../../../base/ui/navigation';
import { classes } from '../../../base/ui/page';
import { rich } from '../../../base/ui/rich-text';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { powerScore } from '../../../game/rules/combat';
import { featuredEvent } from '../../../game/rules/rotation';
import { isTier } from '../../../game/rules/stakes';
import { type HomeTile, pillarTiles } from '../lobby/home-modes';
import { openFighterPicker } from '../on-demand';
import { enlivenStage, stageHTML } from '../pieces/creature-stage';
import { mapOfDayHTML } from './map-of-day';
import { enabledModes, eventEndsIn } from './modes';

/** Where each mode is at home, as its loading screen shows it a moment later. */
const SCENES: Partial<Record<HomeTile['mode'], string>> = {
  heist: 'heist_garden',
  bushwar: 'bramble',
  elementwar: 'coliseum',
  livingarena: 'canyons',
  __pillar_ranked: 'duel_verdant',
  __pillar_team: 'oasis',
};

/**
 * The modeRotation flag decides between the featured event with compact rows and the plain list of
 * modes. The stage is enlivened only after rendering, because that step needs its elements in the
 * page.
 */
export const battleScreen: Screen = {
  render: () => html`${screenHeader({ title: t('battle.menu.header'), sub: t('battle.menu.headerSub') })}
    <div class="bm fills">
      <div class="bm-side">${leadStageHTML()}${standingHTML()}</div>
      <div class="bm-modes panel">
        ${mapOfDayHTML(Date.now())}${funFlags.on('modeRotation') ? rotationHTML() : listHTML()}
        <p class="bm-controls">${rich(funFlags.on('specials') ? 'battle.menu.controlsSpecial' : 'battle.menu.controls')}</p>
      </div>
    </div>`,
  afterRender: ({ root }) => enlivenStage(root),
};

/**
 * Without a lead creature the side column holds only the player's standing. A tap on the stage
 * opens the fighter picker.
 */
function leadStageHTML(): Content {
  const creature = leadCreature();
  if (!creature) return null;
  const above = html`<span class="stage-change pill">${t('home.shell.change')}</span>`;
  return stageHTML({ creature, power: powerScore(creature), above, onTap: () => openFighterPicker() });
}

/**
 * No count of matches is read from the save: it is the sum of wins and losses, so 12 wins and 8
 * losses show as 20 matches.
 */
function standingHTML(): Markup {
  const rank = rankOf(S.trophies);
  const record = {
    wins: html`<b class="bm-wins">${fmtInt(S.wins)}</b>`,
    matches: html`<b>${fmtInt(S.wins + S.losses)}</b>`,
  };
  return html`<div class="bm-standing panel glass">${rankCrestHTML(rank, 36)}<div>
    <b>${withDots(t('battle.menu.rankLine', { rank: rankLabel(rank.name), n: fmtInt(S.trophies) }))}</b>
    <div class="sub" data-fit>${rich('battle.menu.record', record)}</div>
  </div></div>`;
}

/**
 * The heist heading is tied to the heist row and goes in just before it, so it disappears together
 * with the row when that mode is not enabled. Modes listed after the heist would fall under its
 * heading.
 */
function listHTML(): Content {
  const chip = html`<span class="chip bm-trophies">${trophyIconHTML(14)}${t('battle.menu.trophies')}</span>`;
  const rows = enabledModes().map((row) => [
    row.mode === 'heist' && titleHTML(t('battle.menu.heistModes')),
    rowHTML(row, chip),
  ]);
  return [titleHTML(t('battle.menu.choose')), rows];
}

/**
 * Tiers make up the compact block, while the heist and the pillars follow under their own title.
 * An enabled mode that is neither a tier nor the heist gets no row from these two lists and
 * appears when it is the featured event.
 */
function rotationHTML(): Markup {
  const showdowns = enabledModes().filter(({ mode }) => isTier(mode));
  const others = [...enabledModes().filter(({ mode }) => mode === 'heist'), ...pillarTiles()];
  return html`${featuredEventHTML()}
    ${titleHTML(t('battle.menu.choose'))}
    <div class="bm-compact">${showdowns.map((row) => rowHTML(row))}</div>
    ${titleHTML(t('battle.menu.otherPillars'))}${others.map((row) => rowHTML(row))}`;
}

/**
 * When the featured mode is not among the enabled ones there is no row, and the title is left out
 * with it.
 */
function featuredEventHTML(): Content {
  const row = enabledModes().find(({ mode }) => mode === featuredEvent(Date.now()).mode);
  const ends = html`<span class="countdown">${eventEndsIn((time) => t('battle.menu.endsIn', { time }))}</span>`;
  return row && [titleHTML(t('battle.menu.eventTitle')), rowHTML(row, ends)];
}

/** A mode that 3D cannot play here is dimmed, and a tap on it says why. */
function rowHTML(row: HomeTile, aside?: Content): Markup {
  // A pillar brings its own way to open. For other modes the launcher is looked up on the tap and
  // not while rendering.
  const open = row.pillar ? row.open : () => MV.DuelApp.launchShowdown(row.mode);
  // Pillars are never dimmed, nor is any mode while render3d is absent. The state goes out as
  // aria-disabled and not as disabled, since a disabled button would swallow the tap that has to
  // explain it.
  const isDimmed = !row.pillar && Boolean(MV.render3d?.unavailable(row.mode));
  const scene = SCENES[row.mode];
  // Modes without a scene get an empty string here and no has-scene class, which leaves them with
  // their colour alone.
  const look = scene ? `--scene:url("${assetUrl(`assets/loading/maps/${scene}.webp`)}")` : '';
  return html`<button type="button" class=${classes('bm-row', scene && 'has-scene')} data-battle=${row.mode} style="--c:${row.color};${look}"
      ?data-featured=${row.mode === featuredEvent(Date.now()).mode} aria-disabled=${isDimmed} @click=${() => open()}>
    ${row.icon}<span class="grow"><span class="title">${row.name}</span><small>${row.desc}</small></span>
    ${aside}<span class="bm-arrow" aria-hidden="true">›</span>
  </button>`;
}

function titleHTML(title: string): Markup {
  return html`<h2 class="kicker">${title}</h2>`;
}
