/*
 * Reads the places of a part grouped by region, and searches them without going back to the
 * database. The query gives one record per region with its places as JSON text, which is parsed
 * here into the sections of a list; the search then takes these sections and returns narrowed
 * copies.
 */
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import type { PartLocationFilter } from '@/app/store/partLocationFilterReducer';
import { tables } from '@/KorvaneLib/Database/registry';
import type { PartLocation } from '@/KorvaneLib/Database/tables/inventory/getStockroomPartLocationsQuery';

/** A place as its picker hands it back. */
export interface LocationChoice {
  /** The `stockroomPartID`. */
  id: string;
  name: string;
  entity: PartLocation;
}

/** The places of one region. */
export interface LocationSection {
  /**
   * The position of the region in the result of the read, so it is unique within one read but may
   * stand for another region after the next.
   */
  key: string;
  title: string;
  data: PartLocation[];
}

export async function readLocationSections(
  filter: PartLocationFilter,
  partID: string,
): Promise<LocationSection[]> {
  const regions = await tables.StockroomPartTable.getStockroomPartLocations(filter, partID);
  // A region without a list becomes a section without places. Text that isn't valid JSON throws,
  // which fails the whole read.
  return regions.map(({ name, locationList }, index) => ({
    key: String(index),
    title: name,
    data: JSON.parse(locationList || '[]'),
  }));
}

/** A region that is found keeps all its places. */
export function searchLocations(sections: readonly LocationSection[], searchText: string): LocationSection[] {
  // Without a search the limit applies to the regions; with one it applies to the places within
  // each region.
  if (!searchText.trim()) return sections.slice(0, LIST_MAX_LIMIT);
  const holds = (text: string) => text.toLowerCase().includes(searchText.toLowerCase());
  // The title is tested along with each place's own texts: "nor" keeps every place under "North",
  // up to the limit, and under "South" those with "nor" in their name or sublocation. Regions left
  // without places are dropped, so no lone header remains.
  return sections
    .map((section) => ({
      ...section,
      data: section.data
        .filter(({ name, sublocation }) => [section.title, name, sublocation].some(holds))
        .slice(0, LIST_MAX_LIMIT),
    }))
    .filter(({ data }) => data.length > 0);
}
