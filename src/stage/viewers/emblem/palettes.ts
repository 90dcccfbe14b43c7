// The colours of each emblem.
import type { EmblemTier } from '../protocol/emblems';

/**
 * Holds the colours that tell the tiers apart, as one entry of CSS hex strings per tier. The
 * Record type makes the compiler demand an entry for each tier, so a new tier cannot be added
 * without its colours.
 */
export interface EmblemPalette {
  rim: string;
  rimDark: string;
  plate: string;
  trim: string;
  gem: string;
  /**
   * A second stone colour; the four tiers from rookie to gold repeat the first one here.
   */
  gem2: string;
  glow: string;
  spark: string;
  /**
   * The order matters: ribbonTails takes such a pair and paints the first colour over the cloth,
   * the second down its middle.
   */
  ribbon: readonly [main: string, stripe: string];
  /**
   * Set for master and legend only, so readers must allow for undefined.
   */
  wing?: string;
}

/**
 * Shared by four tiers, so a change here recolours all of them.
 */
const BLUE_RIBBON = ['#2f6fd0', '#f4f7ff'] as const;

// biome-ignore format: a table
export const PALETTES: Readonly<Record<EmblemTier, EmblemPalette>> = {
  rookie: { rim: '#c3ccda', rimDark: '#7c8799', plate: '#2c3646', trim: '#e9eef6', gem: '#9fd0ff', gem2: '#9fd0ff', glow: '#9fb6d6', spark: '#e6f0ff', ribbon: BLUE_RIBBON },
  bronze: { rim: '#d98a4e', rimDark: '#8a4a22', plate: '#6b3a1f', trim: '#f0a468', gem: '#ffb070', gem2: '#ffb070', glow: '#ff9d57', spark: '#ffd2a8', ribbon: ['#c8302a', '#fff1e4'] },
  silver: { rim: '#c8d6ec', rimDark: '#7484a4', plate: '#34405a', trim: '#f2f7ff', gem: '#55b4ff', gem2: '#55b4ff', glow: '#bcd6ff', spark: '#ffffff', ribbon: BLUE_RIBBON },
  gold: { rim: '#ffcb3b', rimDark: '#b57712', plate: '#6a3f0c', trim: '#ffe27a', gem: '#ff4b4b', gem2: '#ff4b4b', glow: '#ffc63d', spark: '#fff0a8', ribbon: ['#d4352c', '#fff3e6'] },
  crystal: { rim: '#a9bfd8', rimDark: '#5a7192', plate: '#14284a', trim: '#f0c24a', gem: '#26aaf0', gem2: '#8fdcff', glow: '#4fd6ff', spark: '#c9f6ff', ribbon: BLUE_RIBBON },
  diamond: { rim: '#ffd04a', rimDark: '#b87a14', plate: '#0f3a85', trim: '#ffe589', gem: '#c8f3ff', gem2: '#7fd4ff', glow: '#7fd8ff', spark: '#ffffff', ribbon: BLUE_RIBBON },
  master: { rim: '#ffcf45', rimDark: '#b8780f', plate: '#5d1fb0', trim: '#ffe589', gem: '#c97dff', gem2: '#ffffff', glow: '#b76dff', spark: '#ecc9ff', ribbon: ['#7a2fd0', '#fff3ff'], wing: '#e6ac22' },
  legend: { rim: '#ffd54a', rimDark: '#c2610f', plate: '#a30f1f', trim: '#f4b52e', gem: '#ff3a36', gem2: '#ff9a2a', glow: '#ff6a2a', spark: '#ffd27a', ribbon: ['#c5202a', '#ffe9d0'], wing: '#e0a21c' },
};
