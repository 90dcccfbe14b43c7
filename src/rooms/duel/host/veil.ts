// The app's own loading veil. It stands from the start of a match until the frame shows, so no empty page is seen.
import { askSeasonTwo } from '../../../base/platform/season-two';
import { groundArt } from '../../../base/ui/art/ground-art';
import { type LoadVeil, MVLoadVeil, type VeilContent } from '../../../base/ui/load-veil';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t, td } from '../../../game/core/texts';
import { typeColour } from '../../../game/rules/creatures';
import { regionUnder } from '../../../game/sim/arena/themes';
import { paintedArtPath, stillUrls } from '../../../stage/kit3d/models/stills';
import type { OwnFighter } from '../types';
import { progress } from './progress';
import type { Match3dSetup } from './state';

export const LOBBY_BACKDROP = 'assets/ui/lobby-landscape-bg.jpg';
/** Just below the frame. */
const Z_INDEX = 2147482999;
const TIMING = { driveMs: 100, fadeMs: 300, removeMs: 400 };

let shown: { veil: LoadVeil; drive: ReturnType<typeof setInterval> } | undefined;

interface VeilOptions {
  /** It stands at once, in place of fading in. */
  instant?: boolean;
  /** Without it the veil names what is being loaded. */
  label?: string;
}

export function showVeil(
  setup: Match3dSetup,
  { instant = false, label: fixedLabel }: VeilOptions = {},
): void {
  if (shown) return;
  const veil = MVLoadVeil.create({
    id: 'mv3dVeil',
    zIndex: Z_INDEX,
    show: true,
    instant,
    ...contentOf(setup),
  });
  const drive = () =>
    attempt('match3d.veilDrive', () => {
      const { frac, label } = progress();
      veil.set(frac, fixedLabel || label);
    });
  shown = { veil, drive: setInterval(drive, TIMING.driveMs) };
  drive();
}

export function preloadVeil(setup: Match3dSetup): HTMLImageElement[] {
  return MVLoadVeil.preloadPictures(contentOf(setup));
}

export function labelVeil(text: string): void {
  shown?.veil.label(text);
}

/** Forgotten at once, so that the next start can show a new one while this one fades. */
export function hideVeil(delayMs = 0): void {
  if (!shown) return;
  const { veil, drive } = shown;
  shown = undefined;
  setTimeout(() => {
    clearInterval(drive);
    veil.set(1);
    veil.hide(TIMING.fadeMs);
    setTimeout(() => veil.remove(), TIMING.removeMs);
  }, delayMs);
}

function contentOf({ kind, players: [hero, ...others], opts }: Match3dSetup): VeilContent {
  const mapKey = opts.mapId || opts.biome || '';
  const place = mapKey || opts.arenaKind || '';
  const art = MVLoadVeil.art(place, undefined, askSeasonTwo('dressingOn'));
  const region = regionUnder(place);
  const foes = others.filter((foe, seat) => others.findIndex(({ sp }) => sp === foe.sp) === seat);
  return {
    mode: td(`match3d.veil.mode.${kind === 'partysanta' ? 'santa' : kind}`, ''),
    label: t('match3d.veil.preparing'),
    map: MV.MVMapStill?.name(mapKey),
    backdrop: [...art, MV.MVMapStill?.url(mapKey) ?? '', LOBBY_BACKDROP].filter(Boolean),
    ground: region && groundArt(region),
    hero: picturesOf(hero),
    foes: foes.map(picturesOf),
  };
}

function picturesOf({ sp, stage = 1 }: OwnFighter): { urls: string[]; glow: string } {
  return { urls: [...stillUrls(sp, stage), paintedArtPath(sp, stage)], glow: typeColour(sp) };
}
