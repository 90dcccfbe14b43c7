// The six creatures of the day, where the shop still rotates them.
import { anyNumber, listOf, text } from '../checks';
import { essential, field, optional, recordOf } from '../fields';

export const SHOP = {
  shopRotation: optional(
    recordOf({ day: essential(anyNumber), ids: essential(listOf(text)), bought: field(listOf(text), []) }),
  ),
};
