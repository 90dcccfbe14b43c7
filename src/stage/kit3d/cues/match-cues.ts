// The sounds and haptics of one simulation event, as the player's fighter hears them. Pure but for the cue state.
import { own as ownEntry } from '../../../game/core/own';
import type { SpeciesId } from '../../../game/rules/creatures';
import type { DuelEvent, DuelEventOf, DuelState, Fighter, Point } from '../../../game/sim';
import { heroRef } from '../page/hero-ref';
import {
  type CueCommand,
  type CueOptions,
  type CueState,
  due,
  given,
  haptic,
  hearingDistance,
  type MaybeCues,
  placed,
  play,
  sfx,
} from './cue-command';
import { heistEventCues } from './heist-cues';

/**
 * What the mappings read besides the event. `memory` is the one part they write to: clocks and the
 * knock-out streak.
 */
interface CueContext {
  state: DuelState;
  memory: CueState;
  typeMult(attackType: string, defenderType: string): number;
  shapeOf(species: SpeciesId): string | undefined;
  /** Foes cry out as they wind up a super. */
  foeCry: boolean;
}

type ActionEvent = DuelEventOf<'fire' | 'dash' | 'magic' | 'superWindup' | 'super'>;

/**
 * Distances from the hero in world units, the limit included: a foe's shot at 520 is heard, one at
 * 521 is not.
 */
const HEARING = { fire: 520, dash: 320, magic: 520, superWindup: 620, super: 620, scenery: 900 } as const;
/**
 * Share of the victim's full health, not of what is left: with a maximum of 1000, a hit of 150 is
 * heavy.
 */
const HEAVY_HIT_SHARE = 0.15;
const STREAK_SECONDS = 3.5;
const COVER_HIT_GAP = 0.15;

/** Every other shape is of the family "static". */
const SHOT_FAMILIES = {
  spokes:
    'spinedive frostclaw thornvolley howl thunder rift voidlance clawslash wingblade vine spit drop magma fork bounce icebolt',
  pulse: 'stalk blaze veil phantom spore puff burst',
  orbit: 'torrent surge windblade solarorbit',
  streak: 'dive lunge pierce',
};
/**
 * Turns the lists round, from shape to family. A shape listed in two families would end up in the
 * later one. The key type admits undefined, so a species without a shape can be looked up too.
 */
const FAMILY_OF_SHAPE = new Map<string | undefined, string>(
  Object.entries(SHOT_FAMILIES).flatMap(([family, shapes]) =>
    shapes.split(' ').map((shape) => [shape, family] as const),
  ),
);

const TERRAIN_SOUNDS = {
  ignite: 'terrain_ignite',
  douse: 'terrain_douse',
  puddle: 'terrain_puddle',
  regrow: 'terrain_regrow',
  grow: 'terrain_regrow',
};
/**
 * Keyed by the event's `k`. The volumes set these apart from other uses of the same sounds.
 */
const FEATURE_SOUNDS = {
  gateWarn: { name: 'heist_danger', vol: 0.9 },
  gateClose: { name: 'rubble', vol: 0.9 },
  gateOpen: { name: 'crate', vol: 0.5 },
  launch: { name: 'heist_speed', vol: 0.9 },
  light: { name: 'terrain_ignite', vol: 0.9 },
  breeze: { name: 'heist_speed', vol: 0.5 },
  burst: { name: 'terrain_regrow', vol: 0.9 },
};

/**
 * Asks the three mappings in turn. Undefined means "not my event" and passes it on, while an empty
 * list means "known, but silent" and ends the search. A new case must keep these two apart.
 */
export function matchCues(event: DuelEvent, context: CueContext): CueCommand[] {
  return given(
    fighterCues(event, context) ??
      worldCues(event, context) ??
      heistEventCues(event, context.state, context.memory),
  );
}

function fighterCues(event: DuelEvent, context: CueContext): MaybeCues | undefined {
  // Events that name no fighter go on to the world and heist mappings.
  if (!('idx' in event) || event.idx === undefined) return undefined;
  const fighter: Fighter | undefined = context.state.fighters[event.idx];
  // An index without a fighter ends the search here, so no later mapping sees such an event.
  if (!fighter) return [];
  const own = event.idx === heroRef.i;
  switch (event.type) {
    case 'fire':
    case 'dash':
    case 'magic':
    case 'superWindup':
    case 'super':
      return own ? ownActionCues(event, fighter, context) : foeActionCues(event, fighter, context);
    case 'hit':
      return hitCues(event, fighter, context);
    case 'immune':
      if (own) return [play('shield_block', { own })];
      // The hero hears a foe's block only as the attacker; blocks among others are silent.
      return [
        attackerOf(event, fighter) === heroRef.i && play('shield_block', { ...placed(event), mine: true }),
      ];
    case 'eliminate':
      return knockOutCues(event, fighter, context);
    case 'shard':
      return own ? [play('shard', { own }), haptic('light')] : [];
    case 'shardAbility':
      return own
        ? [play('ability_unlock', { own }), { c: 'duck', depth: 0.5, ms: 420 }, haptic('heavy')]
        : [];
    case 'cloneReady':
      return own ? [play('ability_unlock', { own }), haptic('light')] : [];
    case 'cloneDeploy':
      return own ? [{ c: 'ui', key: 'ui_tap' }, haptic('medium')] : [];
    // Events that do name a fighter but have no case here, such as `mf` or the heist's pickups,
    // still reach the later mappings.
    default:
      return undefined;
  }
}

/** Events of older peers name no attacker; the victim remembers its last one. */
export function attackerOf(event: { by?: number; idx: number }, victim: Fighter): number {
  // Slot 0 is a valid attacker, so the fallback may only replace a missing value, not a zero.
  return event.by ?? victim.lastHitBy;
}

/**
 * The hero's own actions need no hearing test, and their sounds carry `own` instead of a position.
 */
function ownActionCues(event: ActionEvent, { type, sp, stage }: Fighter, context: CueContext): MaybeCues {
  const o = { type, own: true };
  switch (event.type) {
    case 'fire':
      return [sfx('shot', { ...o, family: shotFamily(sp, context) })];
    case 'dash':
      return [haptic('light'), sfx('dash', { own: true })];
    case 'magic':
      return [sfx('special', o)];
    case 'superWindup':
      return [sfx('superWindup', o), { c: 'cry', sp, kind: 'super', o: { ...o, stage } }, haptic('medium')];
    case 'super':
      return [sfx('superCast', o), haptic('heavy')];
  }
}

function foeActionCues(event: ActionEvent, fighter: Fighter, context: CueContext): MaybeCues {
  const { type, sp, stage } = fighter;
  // A dash sounds where the fighter stands now. The other actions prefer the event's own point and
  // take the fighter's place for a coordinate that is missing.
  const at = event.type === 'dash' ? placed(fighter) : { x: event.x ?? fighter.x, y: event.y ?? fighter.y };
  if (!heard(context, at, HEARING[event.type])) return [];
  const o: CueOptions = { type, ...at };
  switch (event.type) {
    case 'fire':
      return [sfx('shot', { ...o, family: shotFamily(sp, context), vol: 0.75 })];
    case 'dash':
      return [sfx('dash', at)];
    case 'magic':
      return [sfx('special', o)];
    case 'superWindup': {
      // The wind-up sound is tested at the event's point, the cry at the fighter itself. Where the
      // two differ, the sound can come without the cry.
      const cries = context.foeCry && heard(context, fighter, HEARING.superWindup);
      return [sfx('superWindup', o), cries && { c: 'cry', sp, kind: 'super', o: { ...o, stage, vol: 0.55 } }];
    }
    case 'super':
      return [sfx('superCast', o)];
  }
}

function hitCues(event: DuelEventOf<'hit'>, victim: Fighter, { typeMult }: CueContext): MaybeCues {
  const own = event.idx === heroRef.i;
  // A hit that the hero deals to itself counts as taken, so `own` and `mine` are never both true.
  const mine = !own && attackerOf(event, victim) === heroRef.i;
  if (!own && !mine) return [];
  // Without the first test, a maximum of zero would make the share infinite or NaN.
  const heavy = victim.max > 0 && event.dmg / victim.max >= HEAVY_HIT_SHARE;
  const blow = {
    heavy,
    mult: typeMult(event.dtype, victim.type),
    crit: Boolean(event.crit),
    shielded: victim.shield > 0,
  };
  return [
    own && heavy && haptic('medium'),
    mine && haptic('light'),
    sfx('hit', { type: event.dtype, ...placed(event), own, mine, ...blow }),
  ];
}

function knockOutCues(
  event: DuelEventOf<'eliminate'>,
  victim: Fighter,
  { state, memory }: CueContext,
): MaybeCues {
  const own = event.idx === heroRef.i;
  // Goes by the event's `by` alone; unlike for hits, the victim's last attacker is not consulted.
  const mine = !own && event.by === heroRef.i;
  const team = state.fighters[heroRef.i]?.team;
  // Also true for the hero's own knock-outs of the other team. It matters only for the banner,
  // which `mine` brings in any case.
  const byTeammate = state.fighters[event.by]?.team === team && victim.team !== team;
  if (mine) {
    // The window runs from the previous knock-out, not from the first of the streak: at 20, 23 and
    // 26 s the streak is 1, 2 and 3, although 6 s have passed in all.
    memory.streak = state.t - memory.streakAt > STREAK_SECONDS ? 1 : memory.streak + 1;
    memory.streakAt = state.t;
  }
  const onStreak = mine && memory.streak >= 2;
  // The delays stagger what would otherwise start together: the blow at once, the cry after 0.08
  // s, the banner after 0.12 s and the callout after 0.25 s.
  return [
    sfx('ko', { ...placed(victim), own, mine }),
    own && {
      c: 'cry',
      sp: victim.sp,
      kind: 'ko',
      o: { type: victim.type, stage: victim.stage, own, delay: 0.08 },
    },
    (mine || own || byTeammate) && play('ko_banner', { delay: 0.12 }),
    own && haptic('heavy'),
    mine && haptic('medium'),
    onStreak && play('callout', { delay: 0.25 }),
    onStreak && haptic('heavy'),
  ];
}

function worldCues(event: DuelEvent, context: CueContext): MaybeCues | undefined {
  switch (event.type) {
    case 'crateBreak':
      return [play('crate', placed(event))];
    case 'coverHit': {
      // Hearing is tested first because `due` sets the clock: a hit far away would otherwise
      // silence one close by for 0.15 s.
      const sounds =
        heard(context, event, HEARING.scenery) &&
        due(context.memory, 'crateAt', context.state.t, COVER_HIT_GAP);
      return [sounds && play('hit_earth', placed(event))];
    }
    case 'objSpawn':
      return [heard(context, event, HEARING.scenery) && play('crate', placed(event))];
    case 'objTele':
    case 'rally':
      return [play('callout')];
    case 'wallBreak': {
      // Out of hearing the surprise counts as zero, which drops the two extra sounds. The break
      // itself is passed on with its place at any distance. A value of 2 brings both extras, one
      // after the other.
      const surprise = heard(context, event, HEARING.scenery) ? (event.s ?? 0) : 0;
      return [
        play(event.kind === 'crate' ? 'crate' : 'rubble', placed(event)),
        surprise >= 1 && play('intro_twinkle', { ...placed(event), delay: 0.12 }),
        surprise >= 2 && play('pickup', { ...placed(event), delay: 0.28 }),
      ];
    }
    case 'la': {
      const name = ownEntry(TERRAIN_SOUNDS, event.k);
      return name ? [play(name, { ...placed(event), vol: event.n ? 0.55 : 1 })] : [];
    }
    case 'mf': {
      const sound = ownEntry(FEATURE_SOUNDS, event.k);
      // A kind without an entry leaves a hole, and the event ends here in silence.
      return [sound && play(sound.name, { ...placed(event), vol: sound.vol })];
    }
    case 'mutWave':
      // The first round starts without a cue.
      return event.round > 1 ? [play('ability_unlock', { own: true }), haptic('medium')] : [];
    case 'overtime':
      return [play('callout', { delay: 0.1 }), haptic('heavy')];
    default:
      return undefined;
  }
}

function heard({ state }: CueContext, at: Point, radius: number): boolean {
  // Without a hero the distance is infinite, so nothing counts as heard.
  return hearingDistance(state.fighters[heroRef.i], at) <= radius;
}

function shotFamily(species: SpeciesId, { shapeOf }: CueContext): string {
  // The shape `dive` gives `shot_streak`; an unlisted or missing shape gives `shot_static`.
  return `shot_${FAMILY_OF_SHAPE.get(shapeOf(species)) ?? 'static'}`;
}
