// What the page's address asks for. All of it comes from outside and is cleaned here, once.
import { clamp } from '../../../game/core/numbers';
import { isHatId } from '../../kit3d/hats/hat-tables';
import { hats3dOn } from '../../kit3d/switches';
import type { MessageFields } from '../protocol/envelope';
import {
  DEFAULT_PLATFORM,
  DEFAULT_TILE,
  type ImageBox,
  imageBoxOf,
  type PlatformEllipse,
  platformOf,
  type TileFraming,
  tileOf,
  USUAL_MORPH_SECONDS,
} from '../protocol/framing';
import { parseWarp, type Warp } from './evolve/timeline';

/** One creature to show. A pooled frame gets a new one with every "load". */
export interface CreatureRequest {
  readonly seq: number;
  /** A species, or the model of one of its stages, such as "blazelion-a". */
  readonly sp: string;
  readonly stage: number;
  readonly calm: boolean;
  readonly hat: string;
}

export interface EvolveQuery {
  readonly to: number;
  readonly duration: number;
  readonly warp: Warp | null;
  readonly color: string;
}

/** "plain" stands the creature on a platform that the host has drawn. */
type ViewMode = 'showcase' | 'tile' | 'podium' | 'plain';

export interface ViewerQuery {
  readonly request: CreatureRequest;
  readonly mode: ViewMode;
  readonly evolve: EvolveQuery | null;
  readonly tile: TileFraming;
  readonly platform: PlatformEllipse;
  readonly imageBox: ImageBox | null;
  readonly tint: string;
  /** Of the glow that marks a stage without a model of its own. */
  readonly glowColor: string | null;
  /** Degrees a second. */
  readonly spin: number;
  readonly fitsSway: boolean;
  readonly antialias: boolean;
  readonly pixelRatioCap: number;
  readonly compilesAhead: boolean;
}

const MODE_KEYS = [
  ['full', 'showcase'],
  ['tile', 'tile'],
  ['pod', 'podium'],
] as const;
const USUAL = { morphColor: '#fff0b0', tint: '#ffffff', pixelRatioCap: 2, stage: 1 };
const FASTEST_SPIN = 60;

export function readQuery(search: string): ViewerQuery {
  const query = new URLSearchParams(search);
  const number = (key: string) => Number(query.get(key)) || 0;
  const evolve = query.has('to')
    ? {
        to: stageOf(query.get('to')),
        duration: Math.max(1, number('dur') || USUAL_MORPH_SECONDS),
        warp: parseWarp(query.get('warp')),
        color: colorOf(query.get('color')) ?? USUAL.morphColor,
      }
    : null;
  return {
    request: requestOf({
      sp: query.get('sp'),
      stage: query.get('stage') ?? USUAL.stage,
      calm: query.get('calm') === '1',
      hat: query.get('hat'),
    }),
    mode: evolve ? 'plain' : (MODE_KEYS.find(([key]) => query.get(key) === '1')?.[1] ?? 'plain'),
    evolve,
    tile: tileOf(query.get('tl')) ?? DEFAULT_TILE,
    platform: platformOf(query.get('plat')) ?? DEFAULT_PLATFORM,
    imageBox: imageBoxOf(query.get('ib')),
    tint: colorOf(query.get('tint')) ?? USUAL.tint,
    glowColor: colorOf(query.get('tc')) ?? evolve?.color ?? null,
    spin: clamp(number('spin'), 0, FASTEST_SPIN),
    fitsSway: query.get('sway') !== '0',
    antialias: query.get('aa') !== '0',
    pixelRatioCap: number('pr') > 0 ? number('pr') : USUAL.pixelRatioCap,
    compilesAhead: query.get('ca') === '1',
  };
}

export function requestOf({ seq, sp, stage, calm, hat }: MessageFields): CreatureRequest {
  return {
    seq: Math.trunc(Number(seq)) || 0,
    sp: String(sp ?? '').replace(/[^\w-]/g, ''),
    stage: stageOf(stage),
    calm: Boolean(calm),
    hat: hats3dOn() && isHatId(hat) ? hat : '',
  };
}

function stageOf(value: unknown): number {
  return clamp(Math.trunc(Number(value)) || 0, 0, 2);
}

function colorOf(text: string | null): string | null {
  const digits = (text ?? '').replace(/[^\da-f]/gi, '').slice(0, 6);
  return digits.length === 6 ? `#${digits}` : null;
}
