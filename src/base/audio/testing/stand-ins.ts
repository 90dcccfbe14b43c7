// An audio engine and a media element that make no sound and remember what they were asked.
import { vi } from 'vitest';

/**
 * One entry for each `start` of a buffer source, copied at that moment. Changes to the source
 * after its start do not show here.
 */
interface StartedSource {
  /** The file it was decoded from. */
  file: string;
  rate: number;
  at: number;
  loopStart?: number;
  loopEnd?: number;
}

const SAMPLE_RATE = 44_100;

/** Decoding takes a file away from its owner. */
class StandInFile {
  /**
   * Set by a successful decoding, as the real `decodeAudioData` detaches the buffer that it is
   * given.
   */
  isTaken = false;

  constructor(readonly path: string) {}

  /**
   * A copy can be decoded on its own, so code that wants to decode the same bytes twice must slice
   * before the first decoding. Afterwards this throws, as it does on a detached buffer.
   */
  slice(): StandInFile {
    if (this.isTaken) throw new Error('Detached');
    return new StandInFile(this.path);
  }
}

/**
 * `missing` makes the fetch answer 404, while `broken` lets the file arrive and fails its
 * decoding. Both are tested against the address given to `fetch`, and by default match no real
 * path. The globals stay replaced until the test unstubs them.
 */
export function installStandIns({ missing = /^$/, broken = /^$/, silentSamples = 0 } = {}) {
  const started: StartedSource[] = [];
  const elements: StandInAudio[] = [];
  const decoded: string[] = [];
  // One object shared by all contexts: a test changes `engine.state` to move them all at once.
  // `resume` and `suspend` leave it as it is.
  const engine = { state: 'running' };

  class StandInContext {
    sampleRate = SAMPLE_RATE;
    destination = node(this);
    createGain = () => node(this);
    createBiquadFilter = () => node(this);
    createStereoPanner = () => node(this);
    createConvolver = () => node(this);
    createOscillator = () => node(this);
    createMediaElementSource = () => node(this);
    createBuffer = () => buffer('noise', 0);
    createBufferSource = () => source(this, started);
    resume = async () => {};
    suspend = async () => {};
    startRendering = async () => buffer('synthesized', 0);
    /**
     * A refused file is neither marked as taken nor listed, so `decoded` holds successes only.
     */
    decodeAudioData = async (file: StandInFile) => {
      if (file.isTaken || broken.test(file.path)) throw new Error('Decoding failed');
      file.isTaken = true;
      decoded.push(file.path);
      return buffer(file.path, silentSamples);
    };

    get state(): string {
      return engine.state;
    }
    get currentTime(): number {
      return performance.now() / 1000;
    }
  }

  vi.stubGlobal('AudioContext', StandInContext);
  vi.stubGlobal('OfflineAudioContext', StandInContext);
  vi.stubGlobal(
    'DynamicsCompressorNode',
    class {
      constructor(readonly context: object) {}
      connect(): void {}
    },
  );
  // `StandInAudio` is declared further down. That works because this class is built only when
  // `installStandIns` runs, after the module has loaded.
  vi.stubGlobal(
    'Audio',
    class extends StandInAudio {
      constructor() {
        super();
        elements.push(this);
      }
    },
  );
  vi.stubGlobal('fetch', async (file: string) => {
    const ok = !missing.test(file);
    return { ok, status: ok ? 200 : 404, arrayBuffer: async () => new StandInFile(file) };
  });
  return { started, elements, decoded, engine };
}

class StandInAudio extends EventTarget {
  src = '';
  paused = true;
  loop = false;
  volume = 1;
  currentTime = 0;

  async play(): Promise<void> {
    this.paused = false;
  }
  pause(): void {
    this.paused = true;
  }
  removeAttribute(): void {
    this.src = '';
  }
  load(): void {}
}

/**
 * Scheduled moves do nothing, so `value` shows only what was assigned directly: after a ramp to 0
 * it still reads as before.
 */
function parameter() {
  const moves = ['setValueAtTime', 'setTargetAtTime', 'cancelScheduledValues'];
  const ramps = ['linearRampToValueAtTime', 'exponentialRampToValueAtTime'];
  return { value: 1, ...Object.fromEntries([...moves, ...ramps].map((name) => [name, () => {}])) };
}

function node(context: object) {
  const [gain, frequency, Q, pan, playbackRate] = Array.from({ length: 5 }, parameter);
  return {
    context,
    gain,
    frequency,
    Q,
    pan,
    playbackRate,
    connect() {},
    disconnect() {},
    start() {},
    stop() {},
  };
}

function source(context: object, started: StartedSource[]) {
  return {
    ...node(context),
    buffer: buffer('', 0),
    loopStart: 0,
    loopEnd: 0,
    // Reads through `this`, because buffer, rate and loop points are assigned after the source was
    // made. An arrow function would not see them.
    start(at: number) {
      const { loopStart, loopEnd } = this;
      started.push({ file: this.buffer.file, rate: this.playbackRate.value, at, loopStart, loopEnd });
    },
  };
}

function buffer(path: string, silentSamples: number) {
  const duration = path.includes('stems/') ? 120 : 1;
  // Drops the folders and the ending: `sfx/ko.m4a` is recorded as `ko`.
  const file = path.replace(/^.*\/|\.m4a$/g, '');
  // Gives 5000 samples whatever the `length` says: zeros up to `silentSamples`, then 0.5. Each
  // call fills a new array, so what is written into one is not kept.
  const getChannelData = () => new Float32Array(5000).fill(0.5, silentSamples);
  return { file, duration, length: duration * SAMPLE_RATE, sampleRate: SAMPLE_RATE, getChannelData };
}
