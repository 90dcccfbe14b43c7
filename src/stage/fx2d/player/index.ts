// What a recipe imports: its own form, the colour kits and the helpers it is made of.
export * from './beats';
export { SUPER_KITS, type SuperKit } from './kits';
export * from './pose';
export * from './presets';
export * from './timing';
export * from './types';
