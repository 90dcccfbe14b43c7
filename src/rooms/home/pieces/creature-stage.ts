// The stage: a creature in its ring above a name card. The lobby, the party and the living pedestal find its
// parts by their ids, so those stay as they are.
import './creature-stage.css';
import { assetUrl } from '../../../base/platform/assets';
import { setHtml } from '../../../base/ui/dom-writes';
import { icon } from '../../../base/ui/icons';
import { typeIconHTML } from '../../../base/ui/markup';
import { esc } from '../../../game/core/escape';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { fmtInt, t } from '../../../game/core/texts';

export interface StageOptions {
  artHTML?: string;
  typeColor?: string;
  nameHTML?: string;
  metaHTML?: string;
  /** The command that a tap on the ring gives. */
  ringDataAct?: string;
  showLogo?: boolean;
  /** An empty text leaves the pill out. */
  changeLabel?: string;
}

export interface StageData {
  artHTML: string;
  pedestalKey?: string;
  name?: string;
  typeKey: string;
  typeEm?: string;
  typeColor?: string;
  lvl?: number;
  power?: number;
}

export const LOGO_SRC = 'assets/ui/logo.webp';

const NO_NAME = '—';

export function stageHTML(options: StageOptions = {}): string {
  const { typeColor = '#7fd0ff', showLogo = true, changeLabel = t('home.shell.change') } = options;
  const command = options.ringDataAct ? ` data-act="${esc(options.ringDataAct)}"` : '';
  const logo = `<img class="stage-logo" src="${esc(assetUrl(LOGO_SRC))}" alt="Morvalo" draggable="false">`;
  return `<div class="stage" style="--tc:${esc(typeColor)}">
    ${showLogo ? logo : ''}
    <button type="button" id="pickCircle" class="ring" aria-label="${esc(t('duel.pick.title'))}"${command}>
      <span id="pcArt">${options.artHTML ?? ''}</span>
      ${changeLabel && `<span class="stage-change pill">${esc(changeLabel)}</span>`}
    </button>
    <button type="button" id="stageReadyBtn" class="btn small yes" hidden>${t('party.ready.up')}</button>
    <div id="stageTopChip" role="img"></div>
    <div id="namecardMain" class="plate">
      <span id="stageTrainerName"></span>
      <span id="stageRoleChip" class="chip" hidden>${icon('crown', 11)}${t('party.pill.leader')}</span>
      <span id="pcName">${options.nameHTML ?? NO_NAME}</span>
      <span id="stageMyReady" class="pill" hidden></span>
      <span id="pcMeta">${options.metaHTML ?? ''}</span>
    </div>
  </div>`;
}

export function renderStage(data: StageData, root: ParentNode = document): void {
  const stage = root.querySelector<HTMLElement>('#pickCircle')?.parentElement;
  if (!stage) return;
  // The lobby's stage keeps its one pedestal, whoever repaints it.
  paintArt(stage, data.artHTML, data.pedestalKey ?? (stage.closest('#lobby') ? 'lobby' : 'home'));
  stage.querySelector('#pcName')?.replaceChildren(data.name?.toUpperCase() || NO_NAME);
  const meta = stage.querySelector('#pcMeta');
  if (meta) meta.innerHTML = metaLineHTML(data);
  if (data.typeColor) stage.style.setProperty('--tc', data.typeColor);
}

export function metaLineHTML({ typeKey, lvl = 1, power = 0 }: Omit<StageData, 'artHTML'>): string {
  const level = t('mm.roster.level', { n: `<b>${fmtInt(lvl)}</b>` });
  return `<span>${typeIconHTML(typeKey, 19)} ${level}</span><span>${powerIconHTML()} <b>${fmtInt(power)}</b></span>`;
}

export function powerIconHTML(): string {
  return icon('barbell', 18);
}

/** An unchanged picture stays in the page, so that its living pedestal breathes on undisturbed. */
function paintArt(stage: HTMLElement, artHTML: string, key: string): void {
  const holder = stage.querySelector('#pcArt');
  if (!holder) return;
  setHtml(holder, artHTML);
  const image = holder.querySelector('img');
  if (!image) return;
  image.loading = 'eager';
  attempt('home.pedestal', () => MV.MVPedestal?.attach(image, { key }));
}
