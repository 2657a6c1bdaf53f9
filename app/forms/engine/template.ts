import { TrackEvent } from '@/app/constants/events';
import { FormComponentType } from '@/app/constants/formQuestions';
import { Console } from '@/KorvaneLib/bridges/Console';
import type { FormTemplateRow } from '@/KorvaneLib/Database/tables/forms/FormTemplateTable';
import { trackEvent } from '@/platform/analytics';
import { isRecord } from '@/platform/isRecord';

export const Condition = { ALWAYS: 'Always', WHEN: 'When', NEVER: 'Never', USERS: 'For' } as const;

/** How a "When" rule matches the answer that it looks at. */
export const SelectedCondition = { ALL: 'all', ANY: 'any', NONE: 'none', SPECIFIC: 'specific' } as const;

export const InputType = {
  TEXT: 'text',
  EMAIL: 'email',
  NUMBER: 'number',
  DATE: 'date',
  TIME: 'time',
  DROPDOWN: 'dropdown',
} as const;

/** The kinds of "input" questions. Any other is plain text. */
export const InputFormComponentType = {
  DATE: InputType.DATE,
  TIME: InputType.TIME,
  CONTINUOUS_SCAN: 'continuousScan',
  SCANNABLE_TAG: 'tag',
  VIN: 'vin',
  EMAIL: InputType.EMAIL,
  NUMBER: InputType.NUMBER,
  BEACON: 'beacon',
} as const;

export const DropDownSource = {
  ASSETS: 'Assets',
  ASSET_TYPES: 'AssetTypes',
  CLIENTS: 'Clients',
  EMPLOYEES: 'Employees',
} as const;

export const AddlSrcPropertyInfo = 'additionalSourcePropertyInformation';
const AddlSrcPropertyCustomFieldID = 'additionalSourcePropertyCustomFieldID';

/** Says when something holds for a question: always, never, after some answer, or for some people. */
export interface Rule {
  condition?: string | null;
  /** "When": the question whose answer is looked at. */
  questionID?: string | null;
  selectedCondition?: string | null;
  options?: readonly (string | null)[] | null;
  value?: string | number | boolean | null;
  selectedEmployees?: readonly { employeeID: string }[] | null;
  selectedEmployeeRoles?: readonly { employeeRoleID: string }[] | null;
}

/** The task that an answer may ask for. */
export interface WorkOrderRule extends Rule {
  explicitDescription?: boolean;
  directlyResponsibleIndividuals?: readonly { employeeID: string }[] | null;
  leadID?: string | null;
  showLead?: boolean;
  placeholder?: string | null;
  daysUntilDue?: number | string | null;
}

export interface Option {
  value: string;
  display?: string | null;
  label?: string | null;
  /** A name in `btnColors`. */
  style?: string | null;
}

/** What may narrow a list, in each table that has the column. */
export const narrowingColumns = ['assetTypeID', 'clientID', 'assetMakeID'] as const;

export interface DropdownFilter {
  /** These three hold an id, or the `componentID` of the question whose answer is that id. */
  clientID?: string | null;
  assetTypeID?: string | null;
  assetMakeID?: string | null;
  usersRegion?: boolean | string | null;
  field?: string | null;
  /** What `field` may hold. Anything but a list allows everything. */
  values?: readonly string[] | string | null;
}

interface ListSource {
  source?: string | null;
  filter?: DropdownFilter | null;
}

/** Where in another form a question finds its answer. */
export interface QuestionSourceInfo {
  formTemplateID: string;
  sourceLinkComponentID: string;
  sourceComponentID: string;
  /** The question of this form whose answer names the other form. */
  targetLinkComponentID: string;
  targetAction: string;
}

export interface AutoResponses {
  questionID?: string | null;
  answerRanges?:
    readonly { minimumValue: number | string; maximumValue: number | string; result: string }[] | null;
  defaultValue?: string | null;
}

/** A question of a template. One that stands in several sections has one answer. */
export interface FormComponent {
  componentID: string;
  type?: string | null;
  inputType?: string | null;
  question?: string;
  placeholder?: string | null;
  /** The answer that a new form begins with. */
  value?: string | number | boolean | readonly string[] | null;

  visible?: Rule | null;
  required?: Rule | null;
  file?: (Rule & { isRequired?: boolean }) | null;
  workOrder?: WorkOrderRule | null;
  notification?: Rule | null;
  /** Who is notified. */
  selectedEmployeeRoles?: readonly { employeeRoleID: string }[] | null;
  information?: { label?: string | null; values?: readonly { display: string }[] | null } | null;

  /** The dropdown whose picked record answers this question. */
  association?: { componentID: string; valueType?: string | null } | null;
  /** The caption of that record's field, or the name of a custom field. */
  [AddlSrcPropertyInfo]?: string | null;
  [AddlSrcPropertyCustomFieldID]?: string | null;
  questionSourceInfo?: QuestionSourceInfo | null;
  autoResponses?: AutoResponses | null;

  /** The choices; for a photo, the picture and its side. */
  options?: readonly Option[] | { side?: string | null; fileID?: string | null } | null;
  multiSelect?: boolean;
  dropdown?: (ListSource & { assetProfileReview?: boolean }) | null;
  radiobuton?: ListSource | null;
  /** The source of a dropdown's records, or "none" for fixed options. */
  valueType?: string | null;
  secureDropdown?: boolean | null;
  requireScan?: boolean;
  vinScan?: boolean;

  regex?: string | null;
  minimumScans?: number | string | null;
  maximumScans?: number | string | null;
  valuesMustMatch?: boolean;
}

export interface FormSection {
  sectionID?: string;
  name?: string | null;
  components: readonly FormComponent[];
}

export interface FormSettings {
  paginateSections?: boolean;
  /** A submitted form stays as it is. */
  disableEdit?: boolean;
}

/** The records of what a template should hold as a list of them. */
export const recordsOf = <Item>(list: readonly Item[] | object | null | undefined): Item[] =>
  Array.isArray(list) ? list.filter(isRecord).map((item) => item as Item) : [];

/** Their values as answers are stored: as text. Some templates hold numbers. */
export const optionsOf = (component: Pick<FormComponent, 'options'>): Option[] =>
  recordsOf<Option>(component.options).map((option) => ({ ...option, value: String(option.value ?? '') }));

export const componentsOf = (sections: readonly FormSection[]): FormComponent[] =>
  sections.flatMap((section) => section.components);

/** Each question once, where it first stands and as it last stands. */
export const distinctComponentsOf = (sections: readonly FormSection[]): FormComponent[] => [
  ...new Map(componentsOf(sections).map((component) => [component.componentID, component])).values(),
];

/** The questions whose answers fill others. */
export const getAssociations = (sections: readonly FormSection[]): string[] => [
  ...new Set(distinctComponentsOf(sections).flatMap(({ association }) => association?.componentID ?? [])),
];

export const isPaginated = (settings: FormSettings | null | undefined): boolean =>
  settings?.paginateSections === true;

/** @spare */
export const hasPropAndIsNotNull = <Holder extends object>(holder: Holder, key: keyof Holder): boolean =>
  Object.hasOwn(holder, key) && holder[key] !== null;

/** Older templates spell these two kinds in another way. */
export const OlderComponentType = { RADIO_BUTTON: 'radioButton', SELECT_BUTTON: 'selectButton' } as const;

export const isSelectButton = (type: string | null | undefined): boolean =>
  type === FormComponentType.SELECT_BUTTON || type === OlderComponentType.SELECT_BUTTON;

/** Whether the picked asset's record is looked over, and changed, inside the answer. */
export const reviewsAssetProfile = ({ dropdown }: FormComponent): boolean =>
  dropdown?.source === DropDownSource.ASSETS && dropdown.assetProfileReview === true;

const patterns = new Map<string, RegExp | null>();

function compile(regex: string): RegExp | null {
  try {
    return new RegExp(regex, 'i');
  } catch (error) {
    trackEvent(TrackEvent.FORM_SETTINGS_ERROR, { regex, error: String(error) });
    return null;
  }
}

/** Whether a code is what the question asks for. A pattern that can't be read asks for nothing. */
export function matchesPattern({ regex }: FormComponent, text: string): boolean {
  if (!regex) return true;
  if (!patterns.has(regex)) patterns.set(regex, compile(regex));
  return patterns.get(regex)?.test(text) ?? true;
}

/** Settings that can't be read are none. */
export function readSettings({ formTemplateID, formSettings }: FormTemplateRow): FormSettings {
  try {
    const settings: unknown = JSON.parse(formSettings || '{}');
    return isRecord(settings) ? settings : {};
  } catch (error) {
    trackEvent(TrackEvent.FORM_SETTINGS_ERROR, { formId: formTemplateID, error: String(error) });
    Console.warn(`Recieved invalid JSON in FormTemplate.formSettings, Error: ${String(error)}`);
    return {};
  }
}

/** The sections that hold a question; null when they can't be read. */
export function readSections({ formTemplateID, formSections }: FormTemplateRow): FormSection[] | null {
  if (!formSections) return null;
  try {
    const sections: unknown = JSON.parse(formSections);
    if (!Array.isArray(sections)) throw new Error('The sections are no list');
    return recordsOf<FormSection>(sections)
      .map((section) => ({
        ...section,
        components: recordsOf<FormComponent>(section.components).filter(({ componentID }) => componentID),
      }))
      .filter(({ components }) => components.length > 0);
  } catch (error) {
    trackEvent(TrackEvent.FORM_SETTINGS_ERROR, { formId: formTemplateID, error: String(error) });
    return null;
  }
}
