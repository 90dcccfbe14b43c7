// The titles that a login streak earns, in rising order. The tier names the look of the title.

export const DAILY_TITLES = [
  { days: 7, id: 'committed_explorer', tier: 'bronze' },
  { days: 30, id: 'reliable_trainer', tier: 'silver' },
  { days: 60, id: 'camp_regular', tier: 'gold' },
  { days: 100, id: 'creature_keeper', tier: 'brightgold' },
  { days: 180, id: 'veteran_trainer', tier: 'shimmergold' },
  { days: 365, id: 'year_one_survivor', tier: 'glowgold' },
  { days: 545, id: 'legendary_caretaker', tier: 'animatedgold' },
  { days: 730, id: 'master_collector', tier: 'rainbow' },
  { days: 900, id: 'morvalo_legend', tier: 'glowrainbow' },
  { days: 1000, id: 'eternal_guardian', tier: 'animrainbow' },
  { days: 1095, id: 'mythic_founder', tier: 'legendaryaura' },
] as const;
