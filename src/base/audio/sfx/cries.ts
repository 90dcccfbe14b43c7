// A creature's cry: one at a time, in its own voice.
import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { SPECIES, type SpeciesId } from '../../../game/rules/creatures';
import { glide } from '../layers';
import { filterInto } from '../web-audio';
import { type CryVoice, cryVoice } from './cry-voice';
import { type CryKind, MANIFEST } from './manifest';
import { place } from './placement';
import { audibleMixer, OTHERS_LEVEL, type PlayOptions, startVoice } from './play';
import { crySample } from './samples';
import { admit, count } from './voices';

/**
 * Carries one cry from request to sound: the flag and the gap are checked, the place in the field
 * is worked out, the voice and its sample are looked up, and only then is a voice claimed and
 * started. An early exit on the way leaves lastCryAt alone. That time is shared by all creatures,
 * so a cry from one silences the others for the length of the gap.
 */
interface CryOptions extends Pick<PlayOptions, 'own' | 'x' | 'y' | 'vol' | 'delay'> {
  type?: string;
  stage?: number;
}

const CRY = { key: 'cry', prio: 4, gapMs: 250 };
const THROAT = { peakQ: 1.1, lowPassQ: 0.5, darkestHz: 300 };

/**
 * Lets the first cry through: the time since minus infinity is infinite, so never below 250 ms.
 */
let lastCryAt = Number.NEGATIVE_INFINITY;

export function cry(sp: SpeciesId, kind: CryKind, options: CryOptions = {}): void {
  const mixer = funFlags.on('creatureAudio') ? audibleMixer() : undefined;
  if (!mixer || performance.now() - lastCryAt < CRY.gapMs) return;
  const placement = place({ own: options.own, x: options.x, y: options.y }, CRY.prio);
  if (!placement) {
    count(CRY.key, 'culled');
    return;
  }
  const voice = cryVoice(sp, options.type ?? own(SPECIES, sp)?.type, kind, options.stage);
  const again = () => cry(sp, kind, options);
  const buffer = crySample(voice.key, voice.family, again);
  if (!buffer) return;

  const closeness = placement.attenuation * (options.own ? 1 : OTHERS_LEVEL);
  const request = {
    key: CRY.key,
    prio: CRY.prio,
    level: MANIFEST[voice.key].gain * (options.vol ?? 1) * closeness,
  };
  const isAdmitted = admit(request, 1, mixer.context.currentTime);
  count(CRY.key, isAdmitted ? 'started' : 'dropped');
  if (!isAdmitted) return;

  // Moved only after admission, so that a culled or dropped cry does not hold back the next one.
  lastCryAt = performance.now();
  startVoice(request, {
    bus: mixer.buses.combat,
    buffer,
    rate: voice.rate,
    gain: request.level,
    pan: placement.pan,
    delay: Math.max(0, options.delay ?? 0),
    colour: (stage, start, end) => throatInto(stage, voice, start, end),
  });
}

function throatInto(target: AudioNode, voice: CryVoice, start: number, end: number): AudioNode {
  // Built from the output backwards: the returned peak filter takes the sound first and feeds the
  // low-pass, which feeds the target.
  const lowPass = filterInto(target, 'lowpass', voice.lp, THROAT.lowPassQ);
  glide(lowPass.frequency, voice.lp, Math.max(THROAT.darkestHz, voice.lpEnd), start, end);
  const peak = filterInto(lowPass, 'peaking', voice.peakF, THROAT.peakQ);
  peak.gain.value = voice.peakG;
  return peak;
}
