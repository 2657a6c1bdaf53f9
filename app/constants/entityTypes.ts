/** How the server numbers the kinds of entities, wherever a record can point at several of them. */
export const EntityTypeID = {
  assets: 150,
  ASSIGNMENTS: 320,
  components: 770,
  products: 1870,
  REGIONS: 1980,
  EMPLOYEES: 1050,
  FORM_TEMPLATES: 1360,
  FORM_TEMPLATE_CATEGORIES: 1330,
  TASKS: 2410,
  JOBS: 1580,
  WORK_ORDER: 2720,
  CERTIFICATION_ASSETS: 590,
  CERTIFICATION_CLIENTS: 600,
  CERTIFICATION_EMPLOYEES: 610,
  CERTIFICATION_JOB_LOCATIONS: 630,
  CERTIFICATIONS: 650,
  USERS: 2630,
  TIMER_TAGS: 10000,
  COST_CODES: 870,
  COST_CATEGORIES: 860,
  COMPONENT_TASKS: 810,
  ASSET_TYPE: 190,
  COMPONENT_TYPE: 50,
  TIMER: 2540,
  TASK_TYPE: 2470,
  MESSAGES: 1695,
} as const;

/** The custom fields of an asset, a task or a component depend on its type. */
export const ConditionalEntityTypeID = {
  ASSET_TYPE: 190,
  TASK_TYPE: 2470,
  COMPONENT_TYPE: 50,
} as const;
