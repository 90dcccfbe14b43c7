// What can lie in the bag.
import { t } from '../../core/texts';
import { RING, type RingFriend, speakerName } from './cast';

const FINDS = [
  'key',
  'gear',
  'scroll',
  'torch',
  'tome',
  'gem_red',
  'gem_green',
  'gem_blue',
  'gem_purple',
] as const;

export type ItemId = (typeof FINDS)[number] | `med_${RingFriend}`;

/** A file of the items' folder, or a friend's art. */
export type HallPicture = string | { friend: RingFriend };

export interface HallItem {
  name: string;
  description: string;
  picture: HallPicture;
}

/** It lights the dark while it is carried about. */
export const LIGHT: ItemId = 'torch';

export function medallionOf(friend: RingFriend): ItemId {
  return `med_${friend}`;
}

export function itemDef(id: unknown): HallItem | undefined {
  const find = FINDS.find((known) => known === id);
  if (find)
    return {
      name: t(`haunted.item.name.${find}`),
      description: t(`haunted.item.about.${find}`),
      picture: find,
    };
  const friend = RING.find((known) => medallionOf(known) === id);
  if (!friend) return undefined;
  const name = speakerName(friend);
  return {
    name: t('haunted.hall.medal-name', { name }),
    description: t('haunted.hall.medal-desc', { name }),
    picture: { friend },
  };
}
