// The behaviour switches of a match, decided once: its options first, then a server's environment, then the flags.
import { funFlags } from '../core/flags';
import type { DuelOptions, DuelState } from './types';

export type Switches = Pick<DuelState, 'funAtk' | 'starAtk' | 'atkFix' | 'sr2' | 'funPacing'>;
type Environment = Readonly<Record<string, string | undefined>>;

let server: Environment | null = null;

/** A server hands over its environment variables before it creates a match. */
export function setServerSwitches(environment: Environment | null): void {
  server = environment;
}

export function resolveSwitches(options: DuelOptions): Switches {
  const funAtk = options.funAtk ?? (server?.MV_FUN_ATK !== '0' && funFlags.on('attackIdentity'));
  const starAtk = funAtk && (options.starAtk ?? (server?.MV_STAR_ATK === '1' || funFlags.on('starAtk')));
  const atkFix = starAtk && (options.atkFix ?? (server ? server.MV_ATK_FIX === '1' : funFlags.on('atkFix2')));
  const redesign = server?.MV_SUPER_REDESIGN;
  const sr2 =
    options.superRedesign ?? (redesign === '1' || (redesign !== '0' && funFlags.on('superRedesign')));
  return { funAtk, starAtk, atkFix, sr2, funPacing: Boolean(options.funPacing) && funFlags.on('pacing') };
}
