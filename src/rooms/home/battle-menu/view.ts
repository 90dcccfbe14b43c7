// The battle menu: the lead creature and the player's record beside everything there is to play. Markup only;
// the screen's listener turns `data-battle` and `data-pillar` into launches.
import './battle-menu.css';
import { mvNow } from '../../../base/platform/clock';
import { type CreatureRecord, displayName, leadCreature, S } from '../../../base/save';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML, rankIconBG, trophyIconHTML, viewHeader } from '../../../base/ui/markup';
import { specialsOn } from '../../../base/ui/navigation';
import { esc } from '../../../game/core/escape';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { powerScore, speciesOf } from '../../../game/rules/combat';
import { TYPES } from '../../../game/rules/creatures';
import { featuredEvent, formatEndsIn } from '../../../game/rules/rotation';
import { isTier } from '../../../game/rules/stakes';
import { metaLineHTML, stageHTML } from '../pieces/creature-stage';
import { mapOfDay, mapOfDayHTML } from './map-of-day';
import { enabledModes, MODES, type ModeRow } from './modes';

type RowContent = Pick<ModeRow, 'icon' | 'name' | 'color'> & { desc?: string };

export const BattleMenuView = {
  render,
  matchRow,
  MODES,
  enabledModes,
  modeRotationOn,
  featuredEventHTML,
  mapOfDay,
};

function render(): string {
  const lead = leadCreature();
  if (!lead) return viewHeader(t('battle.menu.headerShort'), { sub: t('battle.menu.addCreature') });
  return `${viewHeader(t('battle.menu.header'), { sub: t('battle.menu.headerSub') })}
    <div class="bm">
      <div class="bm-side">${leadStageHTML(lead)}${standingHTML()}</div>
      <div class="bm-modes panel">
        ${mapOfDayHTML(mvNow())}${modeRotationOn() ? rotationHTML() : listHTML()}
        <p class="bm-controls">${t(specialsOn() ? 'battle.menu.controlsSpecial' : 'battle.menu.controls')}</p>
      </div>
    </div>`;
}

function modeRotationOn(): boolean {
  return funFlags.on('modeRotation');
}

function matchRow(mode: string, picture: string, name: string, desc: string, color: string): string {
  const chip = `<span class="chip bm-trophies">${trophyIconHTML(14)}${t('battle.menu.trophies')}</span>`;
  return rowHTML(`data-battle="${esc(mode)}"`, { icon: picture, name, desc, color }, chip);
}

function featuredEventHTML(): string {
  const { mode, endsAt, msLeft } = featuredEvent(mvNow());
  const row = enabledModes().find((entry) => entry.mode === mode);
  if (!row) return '';
  const prefix = esc(t('battle.menu.endsIn', { time: '' }));
  const ends = `<span class="countdown mv-event-ends" data-ends-at="${endsAt}" data-prefix="${prefix}">${t('battle.menu.endsIn', { time: formatEndsIn(msLeft) })}</span>`;
  return titleHTML(t('battle.menu.eventTitle')) + rowHTML(`data-battle="${mode}" data-featured`, row, ends);
}

function leadStageHTML(lead: CreatureRecord): string {
  const { type } = speciesOf(lead);
  return stageHTML({
    showLogo: false,
    artHTML: creatureArtHTML(lead),
    typeColor: TYPES[type].color,
    nameHTML: esc(displayName(lead)),
    metaHTML: metaLineHTML({ typeKey: type, lvl: lead.lvl, power: powerScore(lead) }),
    ringDataAct: 'pickfighter',
  });
}

function standingHTML(): string {
  const rank = rankOf(S.trophies);
  const record = {
    wins: `<b class="bm-wins">${fmtInt(S.wins)}</b>`,
    matches: `<b>${fmtInt(S.wins + S.losses)}</b>`,
  };
  return `<div class="bm-standing panel glass">${rankIconBG(rank, 36)}<div>
    <b>${t('battle.menu.rankLine', { rank: rankLabel(rank.name), n: fmtInt(S.trophies) })}</b>
    <div class="sub">${t('battle.menu.record', record)}</div>
  </div></div>`;
}

function listHTML(): string {
  const rows = enabledModes().map(
    ({ mode, icon: picture, name, desc, color }) =>
      (mode === 'heist' ? titleHTML(t('battle.menu.heistModes')) : '') +
      matchRow(mode, picture, name, desc, color),
  );
  return titleHTML(t('battle.menu.choose')) + rows.join('');
}

function rotationHTML(): string {
  const modes = enabledModes();
  const battleRow = (row: ModeRow) => rowHTML(`data-battle="${row.mode}"`, row);
  return `${featuredEventHTML()}
    ${titleHTML(t('battle.menu.choose'))}
    <div class="bm-compact">${modes
      .filter(({ mode }) => isTier(mode))
      .map(battleRow)
      .join('')}</div>
    ${titleHTML(t('battle.menu.otherPillars'))}
    ${modes
      .filter(({ mode }) => mode === 'heist')
      .map(battleRow)
      .join('')}
    ${MV.DuelApp?.openRankedHome ? pillarHTML('ranked') : ''}${MV.DuelApp?.openTeamMode ? pillarHTML('team') : ''}`;
}

function pillarHTML(pillar: 'ranked' | 'team'): string {
  const content =
    pillar === 'ranked'
      ? {
          icon: icon('gold', 34),
          color: '#b07cff',
          name: t('battle.menu.ranked'),
          desc: t('battle.menu.rankedDesc'),
        }
      : {
          icon: icon('friends', 34),
          color: '#4ade80',
          name: t('battle.menu.friendly'),
          desc: t('battle.menu.friendlyDesc'),
        };
  return rowHTML(`data-pillar="${pillar}"`, content);
}

function rowHTML(marks: string, row: RowContent, aside = ''): string {
  return `<button type="button" class="bm-row" ${marks} style="--c:${esc(row.color)}">
    ${row.icon}<span class="grow"><span class="title">${esc(row.name)}</span><small>${esc(row.desc ?? '')}</small></span>
    ${aside}<span class="bm-arrow" aria-hidden="true">›</span>
  </button>`;
}

function titleHTML(title: string): string {
  return `<h3 class="kicker">${title}</h3>`;
}
