// Answers the simulation's events with words, flourishes and, for heavy moments, a hit-stop and a camera punch.
import { typeMult } from '../../../../game/rules/combat';
import type { DuelEvent, DuelEventOf, Fighter, Point } from '../../../../game/sim';
import { typeColor } from '../../../kit3d/element-colors';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import type { VfxSystem } from '../../effects';
import type { Game3d } from '../../world/game3d';
import type { Hud } from '../main/hud';
import { matchupOf } from '../matchup';
import { matchText, shardUnlockTexts, upperText } from '../texts';
import { FloatingWords } from './floating-words';
import { flare, launchFlourish, rainbow, sparks } from './flourishes';

const AMBER = 0xfbbf24;
const RESIST_GREY = 0xb3c0d0;
const ICE_BLUE = 0x9fd8ff;
const SHARD_VIOLET = 0xc084fc;
const SHARD_LIGHT = 0xe9d5ff;
const STONE = 0xa8a29e;
const WHITE = 0xffffff;
/** Distances from the hero within which things are told or felt. */
const NEAR = { special: 520, hit: 650, breaking: 700 } as const;
/**
 * A hit of at least this much damage leaves a scorch mark.
 */
const SCORCHING_DAMAGE = 20;
/**
 * `seconds` bounds a warning whose cache never arrives, `pulse` is the pause between its rings,
 * and `sameSpot` is how far a cache may land from its warning and still end it.
 */
const WARNING = { seconds: 3, pulse: 0.55, sameSpot: 4 } as const;

/**
 * Events come in through `event`, time through `update`. Both are needed: the words limit their
 * repeats by a clock that only `update` moves.
 */
export class CombatText {
  private readonly words: FloatingWords;
  /** Spots where a cache is about to drop. */
  private warnings: (Point & { left: number; nextPulse: number })[] = [];

  constructor(
    private readonly game: Game3d,
    hud: Hud,
    private readonly vfx: VfxSystem,
    private readonly hitStop: (seconds: number) => void,
  ) {
    this.words = new FloatingWords(hud);
  }

  event(event: DuelEvent): void {
    // An event without an `idx`, or with one that matches no fighter, falls through to the arena's
    // events. The -1 stands for an undefined index and finds nothing in the array.
    const fighter = 'idx' in event && this.game.state.fighters[event.idx ?? -1];
    if (fighter) this.onFighterEvent(event, fighter);
    else this.onArenaEvent(event);
  }

  update(dt: number): void {
    // Must run before the early return, since the words need their clock even when no cache is
    // announced.
    this.words.update(dt);
    if (this.warnings.length === 0) return;
    for (const warning of this.warnings) {
      warning.left -= dt;
      warning.nextPulse -= dt;
      // A warning that has just run out draws no last ring.
      if (warning.left <= 0 || warning.nextPulse > 0) continue;
      // Set anew instead of added up, so a long frame yields one ring and not a burst of them.
      warning.nextPulse = WARNING.pulse;
      this.vfx.ring(warning.x, warning.y, 110, 34, WARNING.pulse, AMBER, 0.55);
    }
    // Removal waits until the loop is over, so the list does not change while it is being walked.
    this.warnings = this.warnings.filter(({ left }) => left > 0);
  }

  private onFighterEvent(event: DuelEvent, fighter: Fighter): void {
    const { vfx, game } = this;
    switch (event.type) {
      case 'hit':
        this.onHit(event, fighter);
        break;
      case 'fire':
        launchFlourish(vfx, event, typeColor(fighter.type));
        break;
      case 'atkfx':
        // Other kinds leave without a hit-stop. For these three the stop applies whoever is
        // involved, while the camera punch below is kept for the hero as the event's fighter or as
        // its author.
        if (event.k !== 'heavy' && event.k !== 'gore' && event.k !== 'blast') break;
        this.hitStop(0.045);
        if (fighter === game.hero || event.by === game.heroIdx)
          game.rig.punch(event.k === 'heavy' ? 0.6 : 0.45);
        break;
      case 'immune':
        vfx.ring(event.x, event.y, 8, 52, 0.3, ICE_BLUE, 0.8);
        // The key carries the fighter's index. Without it the text would be the key, and two
        // fighters who are immune at the same moment would share one word.
        this.words.float(event, matchText('fx.immune'), ICE_BLUE, {
          key: `immune${fighter.idx}`,
          height: 70,
        });
        break;
      case 'shard':
        this.onShard(fighter);
        break;
      case 'shardAbility':
        this.onUnlock(fighter, event.ability);
        break;
      case 'respawn':
        if (!event.tg) this.onRespawn(fighter);
        break;
      case 'prism':
        vfx.ring(event.x, event.y, 30, 190, 0.7, 0xff8ad8, 0.9);
        vfx.ring(event.x, event.y, 20, 120, 0.6, 0x8ad8ff, 0.9);
        rainbow(vfx, event, 18, 260);
        break;
      case 'magic':
        this.onSpecial(event, fighter);
        break;
    }
  }

  private onArenaEvent(event: DuelEvent): void {
    const { vfx } = this;
    switch (event.type) {
      case 'wallBreak':
        // Only a wall with a `kind` is felt. An `s` of 2 or more punches with 0.45, while 1 or a
        // missing `s` gives 0.3. The debris below is drawn at any distance.
        if (event.kind) this.feelBreak(event, (event.s ?? 0) >= 2 ? 0.45 : 0.3);
        sparks(vfx, event, 16, STONE, 260);
        vfx.dust(event.x, event.y, vfx.count(5), 0, 0, 80);
        vfx.ring(event.x, event.y, 14, 120, 0.4, STONE, 0.7);
        break;
      case 'crateBreak':
        this.feelBreak(event, 0.3);
        break;
      case 'rally':
        vfx.ring(event.x, event.y, 20, 180, 0.6, AMBER, 0.9);
        this.words.float(event, matchText('fx.contest'), AMBER, { big: true, height: 110 });
        break;
      case 'objTele':
        // With `nextPulse` at 0 the first ring comes at the next update, then one about every 0.55
        // s, which makes some six rings in 3 s.
        this.warnings.push({ x: event.x, y: event.y, left: WARNING.seconds, nextPulse: 0 });
        break;
      case 'objSpawn':
        vfx.ring(event.x, event.y, 16, 200, 0.55, AMBER, 0.9);
        vfx.pillar(event.x, event.y, 220, 30, 0.6, AMBER);
        sparks(vfx, event, 14, AMBER, 240);
        // The cache has landed, so its warning ends early. Warnings more than 4 units away belong
        // to other caches and stay.
        this.warnings = this.warnings.filter((warning) => distanceBetween(warning, event) > WARNING.sameSpot);
        break;
    }
  }

  private onHit(event: DuelEventOf<'hit'>, victim: Fighter): void {
    if (event.pz) rainbow(this.vfx, event, 4, 110);
    if (event.dmg >= SCORCHING_DAMAGE) this.vfx.scorch(event.x, event.y, 20, 3);
    // The multiplier is that of the hit's own type against the victim's type; the attacker's type
    // plays no part.
    const matchup = matchupOf(typeMult(event.dtype, victim.type));
    // An even matchup says nothing. Others are told when the hero dealt the hit or the victim is
    // within 650 of the hero, which includes the hero as victim, at distance 0.
    if (matchup === 'even' || (event.by !== this.game.heroIdx && !this.isNear(victim, NEAR.hit))) return;
    const [text, colour] =
      matchup === 'strong' ? (['fx.super', AMBER] as const) : (['fx.resist', RESIST_GREY] as const);
    // One key for each pair of matchup and victim: a stream of strong hits on one fighter speaks
    // once in 0.25 s, but does not silence another victim or a resisted hit.
    this.words.float(victim, matchText(text), colour, { key: matchup + victim.idx, height: 130 });
  }

  private onShard(fighter: Fighter): void {
    const { vfx } = this;
    // A rival's pickup gets a small ring and three sparks and no words, so that the hero's own
    // stands out.
    if (fighter !== this.game.hero) {
      vfx.ring(fighter.x, fighter.y, 10, 44, 0.3, SHARD_VIOLET, 0.8);
      sparks(vfx, fighter, 3, SHARD_VIOLET, 120, 'star_04');
      return;
    }
    vfx.ring(fighter.x, fighter.y, 10, 120, 0.45, SHARD_LIGHT, 1);
    sparks(vfx, fighter, 12, SHARD_VIOLET, 220, 'star_04');
    flare(vfx, fighter, { height: 40, life: 0.35, from: 40, to: 150, colour: SHARD_LIGHT });
    // No key is given, so '+1' itself is the key, and a second shard within 0.25 s adds no second
    // word.
    this.words.float(fighter, '+1', SHARD_LIGHT, { big: true });
  }

  private onUnlock(fighter: Fighter, ability: string): void {
    const { title, description } = shardUnlockTexts(fighter.type, ability);
    const own = fighter === this.game.hero;
    // The own unlock is the callout right above the fighter: a float would say it twice in one place.
    if (!own)
      this.words.float(fighter, title, SHARD_LIGHT, {
        big: true,
        sub: description,
        key: `unlock${fighter.idx}`,
        height: 150,
      });
    this.vfx.ring(fighter.x, fighter.y, 12, 150, 0.55, SHARD_VIOLET, 0.9);
    this.vfx.ring(fighter.x, fighter.y, 6, 90, 0.4, SHARD_LIGHT, 0.9);
    sparks(this.vfx, fighter, 18, SHARD_LIGHT, 260, 'star_04');
    // Everyone's unlock stops the action for a moment, at any distance. Only the hero's own also
    // moves the camera.
    this.hitStop(0.05);
    if (own) this.game.rig.punch(0.8);
  }

  private onRespawn(fighter: Fighter): void {
    const { x, y, type } = fighter;
    this.vfx.ring(x, y, 90, 12, 0.7, typeColor(type), 0.9);
    this.vfx.ring(x, y, 50, 6, 0.55, WHITE, 0.8);
    this.vfx.pillar(x, y, 160, 26, 0.7, typeColor(type));
    sparks(this.vfx, fighter, 10, WHITE, 140);
  }

  private onSpecial(event: DuelEventOf<'magic'>, caster: Fighter): void {
    const colour = typeColor(caster.type);
    const own = caster === this.game.hero;
    // It runs around the own ring, which must stay the brighter one.
    this.vfx.ring(event.x, event.y, 14, 130, 0.5, colour, 0.4);
    sparks(this.vfx, event, 12, colour, 200, 'star_04');
    if (own) this.game.rig.punch(0.5);
    // The hero's own special is named wherever its event lies, a rival's only within 520 of the
    // hero. A special without a name gets the general word.
    if (own || this.isNear(event, NEAR.special))
      this.words.float(event, upperText(event.name || matchText('fx.special')), colour, {
        big: own,
        key: `special${caster.idx}`,
        height: 120,
      });
  }

  /**
   * Hit-stop and camera punch share one distance check, so a break beyond 700 is neither felt nor
   * slows the match.
   */
  private feelBreak(at: Point, punch: number): void {
    if (!this.isNear(at, NEAR.breaking)) return;
    this.hitStop(0.03);
    this.game.rig.punch(punch);
  }

  /**
   * Measured from where the hero is now. A point at exactly the limit counts as far.
   */
  private isNear(at: Point, distance: number): boolean {
    return distanceBetween(this.game.hero, at) < distance;
  }
}
