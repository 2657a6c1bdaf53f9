/** An asset's unit number and description, as far as it has them. */
export const assetTitle = ({
  unitID,
  description,
}: {
  unitID?: string | null;
  description?: string | null;
}) => [unitID, description].filter(Boolean).join(' - ');
