// The catalogue's records that a fighter carries into the match.
export type { StarParams } from '../../rules/attack-profiles';
export type { EchoStep, PrismRider } from '../../rules/prism';
