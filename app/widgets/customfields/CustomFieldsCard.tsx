import { SectionCard } from '@/app/kit/layouts/SectionCard';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import { CustomFieldListView } from './CustomFieldListView';
import { answering, type FieldsChange } from './useTypedFields';

interface CustomFieldsCardProps {
  title?: string;
  fields: readonly CustomFieldView[];
  /** Gets the change to make: two fields may hand on their values before the screen is drawn again. */
  onChange: (change: FieldsChange) => void;
}

/** The custom fields of an editor; nothing where the company has none. */
export const CustomFieldsCard = ({ title, fields, onChange }: CustomFieldsCardProps) =>
  fields.length > 0 ? (
    <SectionCard title={title}>
      <CustomFieldListView
        customFieldData={fields}
        fieldValueChangedEvent={(field, value) => onChange(answering(field, value))}
      />
    </SectionCard>
  ) : null;
