// The battle effects, as the match, its interface and the attack preview use them.
export { playAtkFx } from './attack-events';
export { Dashes } from './dashes';
export { groundMatter } from './ground-matter';
export { elementPalette } from './kits';
export { pulseRing } from './motifs';
export { effectAtlas } from './particles/atlas';
export type { SpriteName } from './particles/sprites';
export { ProjectileRenderer } from './projectiles/renderer';
export { superRecipeSwitch } from './supers/recipes';
export { rehearseSupers } from './supers/rehearsal';
export { projFxOn } from './switches';
export { VfxSystem } from './vfx-system';
