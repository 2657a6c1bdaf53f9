/*
 * Lays out the fields of the job form in titled sections, from status and client down to special
 * conditions. It holds no state: values come from `form`, and each field reports just its own
 * change through `onChange`, which the owner merges into its draft. Two small helpers draw the
 * picker rows and the text fields, so that rows of one sort behave alike. Some parts depend on
 * what is already chosen, such as contacts on a client.
 */
import { Text, View } from 'react-native';

import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf } from '@/app/strings/translator';
import { FormSection, PlannedDates } from './formParts';
import { JobChoiceRow } from './JobChoiceRow';
import type { JobForm, ListChoice, SingleChoice } from './jobForm';
import { JobLocationPager } from './JobLocationPager';
import { TimerSection } from './TimerSection';

/**
 * `changes` holds only the fields that were touched, so whoever passes `onChange` must merge them
 * into the form and not replace it.
 */
export interface JobFormProps {
  form: JobForm;
  onChange: (changes: Partial<JobForm>) => void;
}

const text = textsOf('scenes.jobs.createjob');

export function JobFormSections(props: JobFormProps) {
  const { form, onChange } = props;
  const pageWidth = usePageWidth();
  // Each row gets the whole form and not just its own value, since the contacts row also reads the
  // chosen client.
  const choice = (name: SingleChoice | ListChoice) => <JobChoiceRow {...props} name={name} />;
  // An emptied field is reported as null, not as an empty string: typing "Dig" gives a description
  // of "Dig", and deleting it gives null.
  const words = (name: 'description' | 'notes' | 'privateNotes', title: string) => (
    <CustomTextInput
      title={title}
      value={form[name]}
      multiline
      onChangeText={(typed) => onChange({ [name]: typed || null })}
    />
  );
  // Without a client the contacts row and its divider are left out together, and the pager appears
  // with the first location. The pager is given 32 less than the page's width, so a page of 390
  // leaves it 358.
  return (
    <>
      <CardNarrow>{choice('status')}</CardNarrow>
      <FormSection title={text('clientinfo')}>
        {choice('client')}
        {form.client ? (
          <>
            <Divider />
            {choice('contacts')}
          </>
        ) : null}
        <Divider />
        {choice('locations')}
      </FormSection>
      {form.locations.length > 0 ? (
        <JobLocationPager locations={form.locations} width={pageWidth - 32} />
      ) : null}
      <FormSection title={text('jobinfo')}>
        <View testID="Job Desc" style={globalSS.pt4}>
          {words('description', text('jobdescplaceholder'))}
          <Text style={[globalSS.fs2, globalSS.color_Gray700, globalSS.mb8]}>
            {text('jobdescplaceholdersummary')}
          </Text>
        </View>
        <Divider />
        {words('notes', text('jobdetailsplaceholder'))}
      </FormSection>
      <FormSection title={text('jobdates')}>
        <PlannedDates dates={form.dates} onChange={(dates) => onChange({ dates })} />
        <Divider />
        <TimerSection
          title={text('traveltime')}
          value={form.travelTime}
          onTimerUpdate={(travelTime) => onChange({ travelTime })}
        />
      </FormSection>
      <FormSection title={text('internaldetails')}>
        {choice('owner')}
        <Divider />
        {choice('region')}
        <Divider />
        {choice('crew')}
        <Divider />
        {words('privateNotes', text('privatenotesplaceholder'))}
      </FormSection>
      <FormSection title={text('specialcondition')}>{choice('conditions')}</FormSection>
    </>
  );
}
