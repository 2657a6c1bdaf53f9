import { Divider } from '@/app/kit/layouts/dividers';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { MapBase } from '@/app/kit/lists/MapBase';
import { SettingsButton, type SettingsButtonProps } from '@/app/tools/SettingsButton';

/** A row, or none where the user isn't offered it. */
export type OfferedRow = SettingsButtonProps | null | undefined | false;

/** Rows that belong together. Without any there is no card. */
export function RowsCard({ title, rows }: { title?: string; rows: readonly OfferedRow[] }) {
  const offered = rows.filter((row): row is SettingsButtonProps => Boolean(row));
  if (offered.length === 0) return null;
  return (
    <SectionCard title={title?.toUpperCase()}>
      <MapBase
        data={offered}
        keyExtractor={({ icon, label }) => icon ?? label}
        renderItem={({ item }) => <SettingsButton {...item} />}
        ItemSeparatorComponent={Divider}
      />
    </SectionCard>
  );
}
