/*
 * Builds form templates out of sections and questions and stores each as JSON text.
 * `addFormTemplates` goes through `templates`, calls the entry's `sections` builder with the
 * entry's name and serialises what comes back. IDs follow from the template's name and the
 * question's text, so a question can point to one in another template without that one being at
 * hand; rewording a question changes its ID and breaks such pointers. `asker` spreads a question's
 * own fields last, so they replace the defaults "visible" and "not required".
 */
import { assetKinds } from './assets';
import { addPicture } from './files';
import { roles } from './people';
import type { Sample } from './Sample';

/** A question as templates hold it. What a field means stands with the form screens. */
export interface Question {
  /**
   * Conditions, associations and filters of other questions refer to this ID, and each answer in
   * forms.ts is stored with it.
   */
  componentID: string;
  type: string;
  /**
   * The text shown, and also the key by which forms.ts finds the answer. Two questions with the
   * same text in one template would get the same ID.
   */
  question: string;
  /**
   * Further fields depend on the type: `options` for buttons, `dropdown` for lists, `inputType`
   * for inputs. The compiler doesn't check them.
   */
  [field: string]: unknown;
}

export interface Section {
  sectionID: string;
  name: string;
  components: Question[];
}

interface Template {
  name: string;
  category: string | null;
  settings: { paginateSections: boolean; disableEdit: boolean };
  /**
   * Gets the template's name because the IDs depend on it. A builder with a single fixed template
   * may ignore the argument, but then has to spell the same name itself.
   */
  sections: (sample: Sample, template: string) => Section[];
}

/**
 * Conditions take the same shape for `visible`, `required`, `file`, `workOrder` and
 * `notification`, and further fields can be spread next to them.
 */
const always = { condition: 'Always' };
const never = { condition: 'Never' };

const passOrFail = [
  { value: 'Pass', display: 'Pass', style: 'btn-green' },
  { value: 'Fail', display: 'Fail', style: 'btn-red' },
  { value: 'N/A', display: 'N/A', style: 'btn-gray' },
];

/** Builds questions whose identifiers follow from the template's name and their text. */
const asker =
  (sample: Sample, template: string) =>
  (question: string, type: string, own: Record<string, unknown> = {}): Question => ({
    componentID: sample.seed.id(`question of ${template}`, question),
    type,
    question,
    visible: always,
    required: never,
    ...own,
  });

/**
 * The ID comes from the template and the section's name, so names must be unique within a
 * template.
 */
const section = (sample: Sample, template: string, name: string, components: Question[]): Section => ({
  sectionID: sample.seed.id(`section of ${template}`, name),
  name,
  components,
});

/**
 * Makes a condition that depends on the answer to another question. `when(leak, 'specific', {
 * value: 'Yes' })` gives a "When" condition with the ID of `leak`, `selectedCondition` "specific"
 * and `value` "Yes". What `match` holds varies with the kind: `value` for "specific", `options`
 * for "any" and "all", nothing for "none".
 */
const when = ({ componentID }: Question, selectedCondition: string, match: object = {}) => ({
  condition: 'When',
  questionID: componentID,
  selectedCondition,
  ...match,
});

const choices = (...values: string[]) =>
  values.map((value) => ({ value, display: value, style: 'btn-blue' }));

/** Looks up the last oil pressure that was noted for the machine which `link` names. */
const lastPressure = (sample: Sample, link: Question, targetAction: string) => ({
  questionSourceInfo: {
    formTemplateID: sample.id('formTemplates', 'Every kind of question'),
    sourceLinkComponentID: sample.seed.id('question of Every kind of question', 'Which machine?'),
    sourceComponentID: sample.seed.id('question of Every kind of question', 'Oil pressure (bar)'),
    targetLinkComponentID: link.componentID,
    targetAction,
  },
});

/**
 * Serves two templates, the plain one and the one in pages. The IDs differ between them because
 * `template` goes into each, so nothing in here should spell out a template's name.
 */
function everyQuestion(sample: Sample, template: string): Section[] {
  const ask = asker(sample, template);
  const part = (name: string, components: Question[]) => section(sample, template, name, components);
  // Questions that others refer to are built first and placed into their sections later, since a
  // reference needs their `componentID`. The same object must be used in both places.
  const asset = ask('Which machine?', 'dropdown', {
    valueType: 'Assets',
    dropdown: { source: 'Assets', assetProfileReview: true },
    required: always,
  });
  const client = ask('Customer', 'dropdown', { valueType: 'Clients', dropdown: { source: 'Clients' } });
  // `lastPressure` rebuilds the ID of this question, and of "Which machine?", from their texts.
  // Change a text here and it has to change there too.
  const rating = ask('Oil pressure (bar)', 'input', { inputType: 'number', placeholder: '0.0' });
  const leak = ask('Any leaks?', 'radio_button', {
    valueType: 'none',
    options: [
      { value: 'Yes', display: 'Yes' },
      { value: 'No', display: 'No' },
    ],
    required: always,
  });
  // Used three times for the follow-up question: it appears, raises a work order and sends a
  // notification under the same condition, a "Yes" to the leak.
  const leaks = when(leak, 'specific', { value: 'Yes' });
  // A text input that draws on the answer to `from`. `caption` names the property wanted, so it
  // must be spelled as the entity has it; "Paint colour" is the custom field of that name from
  // customFields.ts.
  const filled = (caption: string, from: Question, valueType: string) => ({
    inputType: 'text',
    association: { componentID: from.componentID, valueType },
    additionalSourcePropertyInformation: caption,
  });
  // The order of sections and questions here is the order in the stored JSON, and forms.ts adds
  // its form items in that order too.
  return [
    part('Machine & customer', [
      ask('Read the lock-out notice before you start', 'information'),
      asset,
      ask('Serial number of the machine', 'input', filled('Serial Number', asset, 'Assets')),
      ask('Paint colour', 'input', filled('Paint colour', asset, 'Assets')),
      ask('Its type', 'dropdown', {
        valueType: 'AssetTypes',
        dropdown: { source: 'AssetTypes' },
        association: { componentID: asset.componentID, valueType: 'Assets' },
      }),
      client,
      ask("Customer's street", 'input', filled('Street address', client, 'Clients')),
      ask('Who was with you?', 'dropdown', { valueType: 'Employees', dropdown: { source: 'Employees' } }),
    ]),
    part('Readings', [
      rating,
      ask('Judgement', 'select_button', {
        options: passOrFail,
        autoResponses: {
          questionID: rating.componentID,
          answerRanges: [
            { minimumValue: 0, maximumValue: 2, result: 'Fail' },
            { minimumValue: 2, maximumValue: 6, result: 'Pass' },
          ],
          defaultValue: 'N/A',
        },
      }),
      ask('Day of the last service', 'input', { inputType: 'date' }),
      ask('Time of the reading', 'input', { inputType: 'time' }),
      ask('Contact email', 'input', { inputType: 'email', placeholder: 'name@company' }),
      ask('VIN', 'input', { inputType: 'vin' }),
      ask('Seal number', 'input', { inputType: 'tag', regex: '^SN[0-9]+$', placeholder: 'SN…' }),
      ask('Crates', 'input', { inputType: 'continuousScan', minimumScans: 2, maximumScans: 5 }),
      ask('Beacon battery', 'input', { inputType: 'beacon', placeholder: 'mV' }),
    ]),
    part('Findings', [
      leak,
      ask('Where does it leak?', 'textarea', {
        visible: leaks,
        required: always,
        file: { ...always, isRequired: false },
        workOrder: {
          ...leaks,
          explicitDescription: true,
          daysUntilDue: 3,
          leadID: sample.employee(1),
          directlyResponsibleIndividuals: [{ employeeID: sample.employee(0) }],
        },
        notification: leaks,
        selectedEmployeeRoles: [{ employeeRoleID: sample.id('employeeRoles', roles[1]) }],
      }),
      ask('Tools used', 'select_button', {
        multiSelect: true,
        options: choices('Wrench', 'Grease gun', 'Multimeter'),
        information: {
          label: 'Count them before you leave',
          values: [{ display: 'Wrench' }, { display: 'Grease gun' }],
        },
      }),
      ask('Fuel', 'dropdown', {
        valueType: 'none',
        options: ['Diesel', 'Petrol', 'Electric'].map((value) => ({ value, display: value })),
      }),
      ask('Where the tag sits', 'photo', {
        options: { fileID: addPicture(sample, `tag position in ${template}`), side: 'left' },
      }),
      ask('Area is clean', 'checkbox', { value: false }),
      ask('Sign here', 'signature', { required: always }),
    ]),
  ];
}

/**
 * The name is fixed here and not taken from the argument that `addFormTemplates` passes, so it
 * must match the entry in `templates`; otherwise the IDs would follow from another name than the
 * one stored.
 */
function dailyInspection(sample: Sample): Section[] {
  const template = 'Daily inspection';
  const ask = asker(sample, template);
  // A mandatory button question with Pass, Fail and N/A, which also offers a file without
  // demanding one.
  const checked = (question: string) =>
    ask(question, 'select_button', {
      options: passOrFail,
      required: always,
      file: { ...always, isRequired: false },
    });
  const asset = ask('Machine', 'dropdown', {
    valueType: 'Assets',
    dropdown: { source: 'Assets' },
    required: always,
  });
  const brakes = checked('Brakes');
  // Holds when the answer is "Fail". It both shows the follow-up question and triggers its work
  // order, which is due after 0 days and has nobody assigned.
  const brakesFail = when(brakes, 'any', { options: ['Fail'] });
  return [
    section(sample, template, 'Walk-around', [
      asset,
      checked('Lights'),
      brakes,
      ask('What is wrong with the brakes?', 'input', {
        inputType: 'text',
        visible: brakesFail,
        required: always,
        workOrder: {
          ...brakesFail,
          explicitDescription: false,
          daysUntilDue: 0,
          directlyResponsibleIndividuals: [],
        },
      }),
    ]),
    section(sample, template, "Driver's cab", [
      checked('Seat belt'),
      ask('Last reading of the oil pressure', 'input', {
        inputType: 'text',
        ...lastPressure(sample, asset, 'update'),
      }),
      ask('Sign here', 'signature', { required: always }),
    ]),
  ];
}

/** The rules and links that the other templates leave out. */
function handOver(sample: Sample, template: string): Section[] {
  // Here the name does come from the argument, so "Hand-over" is spelled only in `templates`.
  const ask = asker(sample, template);
  // The next question's filter holds this question's ID in place of a client's, so the machines on
  // offer depend on the customer chosen here.
  const client = ask('Handed to', 'dropdown', {
    valueType: 'Clients',
    dropdown: { source: 'Clients' },
    secureDropdown: true,
  });
  // Two questions hang on this one: the one about missing papers appears when nothing is chosen,
  // the note about the cab when both "Manual" and "Log book" are.
  const papers = ask('Papers', 'select_button', {
    multiSelect: true,
    options: choices('Manual', 'Keys, both sets', 'Log book'),
  });
  // Feeds two inputs: the hours come through an association with the chosen asset, the oil
  // pressure through `lastPressure`, this time with "display" where the daily inspection has
  // "update".
  const machine = ask('Machine, by its VIN', 'dropdown', {
    valueType: 'Assets',
    dropdown: { source: 'Assets' },
    vinScan: true,
    required: always,
  });
  // Checked against the seal numbers in "Every kind of question". Link and source are the same
  // question there, because the number is both what is searched for and what is compared.
  const seal = ask('Seal that was broken', 'input', { inputType: 'tag' });
  // The prefix that `asker` puts in front for that template. It must be spelled the same way, or
  // the IDs below point to nothing.
  const inspection = 'question of Every kind of question';
  return [
    section(sample, template, 'Customer', [
      client,
      ask('Their other machine', 'dropdown', {
        valueType: 'Assets',
        dropdown: { source: 'Assets', filter: { clientID: client.componentID } },
      }),
      papers,
      ask('Why are there no papers?', 'textarea', { visible: when(papers, 'none'), required: always }),
      ask('Manual and log book go into the cab', 'information', {
        visible: when(papers, 'all', { options: ['Manual', 'Log book'] }),
      }),
      ask('Released by the supervisor', 'checkbox', {
        visible: { condition: 'For', selectedEmployees: [{ employeeID: sample.employee(1) }] },
      }),
    ]),
    section(sample, template, 'Machine', [
      machine,
      ask('Hours on its meter', 'input', {
        inputType: 'text',
        association: { componentID: machine.componentID, valueType: 'Assets' },
        additionalSourcePropertyInformation: 'Hours',
      }),
      ask('Oil pressure today', 'input', {
        inputType: 'number',
        ...lastPressure(sample, machine, 'display'),
      }),
      seal,
      ask('The seal is one of ours', 'information', {
        questionSourceInfo: {
          formTemplateID: sample.id('formTemplates', 'Every kind of question'),
          sourceLinkComponentID: sample.seed.id(inspection, 'Seal number'),
          sourceComponentID: sample.seed.id(inspection, 'Seal number'),
          targetLinkComponentID: seal.componentID,
          targetAction: 'validate',
        },
      }),
      ask('Code on both number plates', 'input', { inputType: 'continuousScan', valuesMustMatch: true }),
      ask('State of the paint', 'textarea', { file: { ...always, isRequired: true } }),
    ]),
  ];
}

/**
 * Used for the certifications in certifications.ts, which find the template by this name. It
 * offers a dropdown for the certification and one for three of the kinds of holder: employee,
 * asset and client.
 */
function certificateCheck(sample: Sample): Section[] {
  const ask = asker(sample, 'Certificate check');
  return [
    section(sample, 'Certificate check', 'Proof', [
      ask('Certification', 'dropdown', {
        valueType: 'Certifications',
        dropdown: { source: 'Certifications' },
      }),
      ask('Employee', 'dropdown', { valueType: 'Employees', dropdown: { source: 'Employees' } }),
      ask('Asset', 'dropdown', { valueType: 'Assets', dropdown: { source: 'Assets' } }),
      ask('Client', 'dropdown', { valueType: 'Clients', dropdown: { source: 'Clients' } }),
      ask('Seen the original?', 'checkbox', { required: always }),
      ask('Remarks', 'textarea'),
    ]),
  ];
}

/**
 * The filter holds a real asset type's ID, unlike the hand-over's filter, which holds a question's
 * ID. It is the same kind that customFields.ts treats as trucks.
 */
const oneTruck = (sample: Sample): Section[] => [
  section(sample, 'Truck wash', 'Wash', [
    asker(sample, 'Truck wash')('Truck', 'dropdown', {
      valueType: 'Assets',
      dropdown: { source: 'Assets', filter: { assetTypeID: sample.id('assetTypes', assetKinds[1].type) } },
      requireScan: true,
    }),
  ]),
];

const plain = { paginateSections: false, disableEdit: false };
const paged = { ...plain, paginateSections: true };

/**
 * The first entry has to stay first: forms.ts takes the first stored template and expects the
 * question "Where does it leak?" in it. Names must be unique, as they are the keys of the rows and
 * go into the question IDs.
 */
const templates: readonly Template[] = [
  { name: 'Every kind of question', category: 'Workshop', settings: plain, sections: everyQuestion },
  {
    name: 'Daily inspection',
    category: "Driver's forms",
    settings: paged,
    sections: dailyInspection,
  },
  {
    name: 'Certificate check',
    category: 'Office',
    settings: { ...plain, disableEdit: true },
    sections: certificateCheck,
  },
  { name: 'Truck wash', category: null, settings: plain, sections: oneTruck },
  {
    name: 'Every kind of question, in pages',
    category: 'Workshop',
    settings: paged,
    sections: everyQuestion,
  },
  { name: 'Hand-over', category: 'Workshop', settings: paged, sections: handOver },
];

/**
 * `parent` names another category, so "Driver's forms" sits inside "Workshop"; null means the top
 * level.
 */
const categories = [
  { name: 'Workshop', parent: null },
  { name: "Driver's forms", parent: 'Workshop' },
  { name: 'Office', parent: null },
] as const;

/**
 * Writes the categories first and then the templates that refer to them by name. Both use the same
 * stamps, 240 days back.
 */
export function addFormTemplates(sample: Sample): void {
  const stamps = sample.stamps(-240);
  for (const { name, parent } of categories) {
    // A null parent passes through `&&` and is stored as null; the same goes for a template
    // without a category, such as "Truck wash".
    const categoryID = parent && sample.id('formTemplateCategories', parent);
    sample.add('formTemplateCategories', name, { name, categoryID, ...stamps });
  }
  // `name` goes to the builder as well as into the row, which keeps the stored template and its
  // question IDs together. The version has to match `formTemplateVersion` in forms.ts, where
  // submissions carry 3 too.
  for (const { name, category, settings, sections } of templates) {
    sample.add('formTemplates', name, {
      formTemplateCategoryID: category && sample.id('formTemplateCategories', category),
      name,
      title: name,
      description: `${name}, version 3`,
      formSections: JSON.stringify(sections(sample, name)),
      formSettings: JSON.stringify(settings),
      version: 3,
      ...stamps,
    });
  }
}
