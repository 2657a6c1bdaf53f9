/*
 * Shows the custom fields twice from one state: a list to fill in and a list to read. An answer
 * given in the first reaches the second on the next render, and the line of JSON between them
 * prints the raw values.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { Example } from '@/app/gallery/Example';
import { sampleFields } from '@/app/gallery/sampleRows';
import { WithSampleRows } from '@/app/gallery/WithSampleRows';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { CustomFieldListView } from '@/app/widgets/customfields/CustomFieldListView';
import { answering } from '@/app/widgets/customfields/useTypedFields';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';

/**
 * The list, date, time and number fields are required, the text field at index 4 is not. The cast
 * through unknown is needed because these objects carry only some of the columns of the view type.
 */
const empty = sampleFields.map((field, index) => ({
  ...field,
  required: index < 4 ? 1 : 0,
  fieldValue: { customFieldID: field.customFieldID, value: null },
})) as unknown as CustomFieldView[];

export function CustomFields() {
  // Kept outside WithSampleRows, so the answers do not depend on whether its children are mounted.
  const [fields, setFields] = useState(empty);
  return (
    <WithSampleRows>
      <Example state="To fill in">
        <CardNarrow>
          <CustomFieldListView
            customFieldData={fields}
            fieldValueChangedEvent={(field, value) => setFields(answering(field, value))}
          />
        </CardNarrow>
        <Text style={globalSS.color_label_secondary}>
          {JSON.stringify(fields.map(({ fieldValue }) => fieldValue.value))}
        </Text>
      </Example>
      <Example state="To read, answered ones only">
        <CardNarrow>
          <CustomFieldListView customFieldData={fields} showAnsweredOnly />
        </CardNarrow>
      </Example>
    </WithSampleRows>
  );
}
