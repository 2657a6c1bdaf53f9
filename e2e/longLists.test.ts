/*
 * Opens the gallery page of long lists in a browser, counts the rows it holds, and jumps to rows
 * that are far off. A row may be in the page and still out of sight, so `shows` compares its box
 * with that of its list.
 */
import { type App, appTest } from './appTest';

/** Waits until the row stands where the list can be seen. */
const shows = (app: App, list: string, row: RegExp) =>
  app.until(async () => {
    const frame = (await app.byID(list).boundingBox())!;
    const box = await app.byID(list).getByText(row).boundingBox();
    return box !== null && box.y >= frame.y && box.y + box.height <= frame.y + frame.height;
  });

appTest(
  'long lists keep few rows, find those that are far away, and ask for one page at a time',
  async (app) => {
    await app.page.goto('/?gallery=LongLists');
    await app.page.getByText('1000', { exact: true }).click();
    await app.sees('Service 12');
    expect(await app.page.getByText(/^Service \d+$/).count()).toBeLessThan(30);

    await app.page.getByText('To shelf 17.3').click();
    await shows(app, 'Shelves', /^Shelf 17\.3$/);
    await app.until(async () => (await app.page.getByText(/^Shelf /).count()) < 50);
    // Asked again once fewer than 50 rows are left: letting rows go must not shift the one jumped
    // to.
    await shows(app, 'Shelves', /^Shelf 17\.3$/);
    await shows(app, 'Shelves', /^Bay 17$/);

    await app.page.getByText('To the oldest reply').click();
    await shows(app, 'Replies', /^Reply 149\b/);
    await app.sees(/^Reply 150\b/);
    // Reply 150 is there by now, so the same press leads a page further, from 149 to 299.
    await app.page.getByText('To the oldest reply').click();
    await shows(app, 'Replies', /^Reply 299\b/);
  },
);
