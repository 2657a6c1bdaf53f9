/*
 * Holds the contents of menus as plain data: labels as translation keys, icon names, ids and
 * nested submenus. Nothing here handles a tap; whoever shows a list has to tell by id,
 * accessibility label or name which entry was chosen, and the lists differ in which of these they
 * fill in. Some lists are built from others and share arrays or entry objects with them, so one
 * change can reach several menus. They are built while the module loads, so a list has to stand
 * above those that use it.
 */
import type { TextKey } from '@/app/strings/translator';
import { Images } from './images';

/**
 * One row of a menu, which may hold further rows. `Name` is passed down to the submenu, so in a
 * MenuList the nested labels have to be translation keys too. `readonly` is checked by the
 * compiler only: nothing is frozen at run time, and a write would reach everyone who shares the
 * object.
 */
export interface MenuEntry<Name extends string = string> {
  /** The key of the label; the label itself in a menu that doesn't translate. */
  readonly name: Name;
  /**
   * A name from the MaterialCommunityIcons set; a test looks up those of the exported lists.
   */
  readonly icon?: string;
  /**
   * In these lists a fixed word, not a translation key. Where an entry has no id, it can serve to
   * tell the entry from its neighbours, so changing it may change more than what is read aloud.
   */
  readonly accessibilityLabel?: string;
  /**
   * Where set, unique within its list but not across lists: 'select' belongs to work orders in one
   * menu and to tasks in another.
   */
  readonly id?: string;
  readonly submenu?: readonly MenuEntry<Name>[];
  /** True: the submenu unfolds in place. False: it takes the menu's place. */
  readonly collapsable?: boolean;
  /**
   * Whether a submenu that unfolds in place starts closed. The lists set it only together with
   * `collapsable: true`.
   */
  readonly collapsed?: boolean;
}

/**
 * A menu whose labels get translated. The annotation on each list makes the compiler refuse a
 * label that is no known key.
 */
export type MenuList = readonly MenuEntry<TextKey>[];

// The lists are shared: a menu that opens or closes an entry does so in its own copy.

export const MenuIDs = {
  ADD_PART: 'addPart',
  ADD_FORM: 'addForm',
  ADD_TIMER: 'addTimer',
  ADD_COMMENT: 'addComment',
  ADD_PHOTO_MENU: 'addPhotoMenu',
  ADD_CAMERA: 'addCamera',
  ADD_PHOTO: 'addPhoto',
  ADD_DOCUMENT: 'addDocument',
  LINK_TO: 'linkTo',
  LINK_TO_CODE: 'linkToCode',
  LINK_TO_NFC: 'linkToNFC',
  EDIT_ASSET: 'editAsset',
} as const;

export const TaskListSettingsMapMenuIDs = {
  SHOW_MAP: 'showMap',
  HIDE_MAP: 'hideMap',
} as const;

export const TaskListSettingsListTypeMenuIDs = {
  GROUP_LIST: 'groupList',
  FLAT_LIST: 'flatList',
} as const;

/**
 * The ids for photo and document are the same as in AttachmentsV2MenuList, though the label keys
 * differ, so a handler that goes by id can serve both.
 */
export const AttachmentsMenuList: MenuList = [
  {
    name: 'components.attachments.addphoto',
    icon: Images.IMAGE_PLUS,
    accessibilityLabel: 'addPhoto',
    id: MenuIDs.ADD_PHOTO,
  },
  {
    name: 'components.attachments.adddocument',
    icon: Images.FILE_PLUS,
    accessibilityLabel: 'addDocument',
    id: MenuIDs.ADD_DOCUMENT,
  },
];

/**
 * The order counts: AttachmentsPhotoOnlyMenuList takes its entries from here by position.
 * CertificationAddMenu and the attachment submenu of the task details also follow what is added
 * here.
 */
export const AttachmentsV2MenuList: MenuList = [
  {
    name: 'components.attachments.camera',
    icon: Images.CAMERA_OUTLINE,
    accessibilityLabel: 'addCamera',
    id: MenuIDs.ADD_CAMERA,
  },
  {
    name: 'components.attachments.photolibrary',
    icon: Images.IMAGE_PLUS,
    accessibilityLabel: 'addPhoto',
    id: MenuIDs.ADD_PHOTO,
  },
  {
    name: 'components.attachments.document',
    icon: Images.FILE_PLUS,
    accessibilityLabel: 'addDocument',
    id: MenuIDs.ADD_DOCUMENT,
  },
];

/**
 * Takes positions 0 and 1, camera and photo library, and leaves out the document at 2. An entry
 * inserted before these in the source would push the photo library out of this menu.
 */
export const AttachmentsPhotoOnlyMenuList: MenuList = AttachmentsV2MenuList.slice(0, 2);

/**
 * A new array around the same entry objects: the array can differ from its source, but an entry
 * changed in one is changed in both.
 */
export const CertificationAddMenu: MenuList = [...AttachmentsV2MenuList];

export const PMSetupMenuList: MenuList = [
  { name: 'scenes.common.newgroup.newgroup', icon: Images.GROUP, accessibilityLabel: 'addgroup' },
];

/**
 * The same array under a second name, not a copy, so an entry added to PMSetupMenuList appears
 * here as well.
 */
export const PMAssetGroupMenuList: MenuList = PMSetupMenuList;

/**
 * The attachment entry has the id 'addPhotoMenu' because its submenu already holds 'addPhoto';
 * with one id for both, opening the submenu couldn't be told from picking a photo. As it isn't
 * collapsable, the three attachment choices replace these five entries.
 */
export const TaskDetailsFloatingButtonMenuList: MenuList = [
  {
    name: 'scenes.reliability.taskdetails.addpart',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'addpart',
    id: MenuIDs.ADD_PART,
  },
  {
    name: 'scenes.reliability.taskdetails.addtimer',
    icon: 'timer-outline',
    accessibilityLabel: 'addtimer',
    id: MenuIDs.ADD_TIMER,
  },
  {
    name: 'scenes.reliability.taskdetails.addform',
    icon: Images.FILE_DOCUMENT_OUTLINE,
    accessibilityLabel: 'addform',
    id: MenuIDs.ADD_FORM,
  },
  {
    name: 'scenes.reliability.taskdetails.addcomment',
    icon: Images.COMMENT_OUTLINE,
    accessibilityLabel: 'addcomment',
    id: MenuIDs.ADD_COMMENT,
  },
  {
    name: 'scenes.reliability.taskdetails.addattachment',
    icon: 'image-outline',
    accessibilityLabel: 'addphoto',
    id: MenuIDs.ADD_PHOTO_MENU,
    submenu: AttachmentsV2MenuList,
    collapsable: false,
  },
];

/**
 * The timer has the same id as in the task details. The other ids are written out here, so code
 * that compares them has to repeat them in the same letter case.
 */
export const TaskListFloatingButtonMenuList: MenuList = [
  {
    name: 'scenes.reliability.tasklist.addtask',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'addtask',
    id: 'addTask',
  },
  {
    name: 'scenes.reliability.tasklist.addtimer',
    icon: 'timer-outline',
    accessibilityLabel: 'addtimer',
    id: MenuIDs.ADD_TIMER,
  },
  {
    name: 'scenes.reliability.tasklist.editworkorder',
    icon: Images.CIRCLE_EDIT_OUTLINE,
    accessibilityLabel: 'editworkorder',
    id: 'editWorkOrder',
  },
  {
    name: 'scenes.reliability.tasklist.completeworkorder',
    icon: Images.CHECK_CIRCLE_OUTLINE,
    accessibilityLabel: 'completeworkorder',
    id: 'completeWorkOrder',
  },
];

/**
 * Showing and hiding are separate entries with their own ids, so a choice names the wanted state
 * and isn't a toggle.
 */
export const TaskListSettingsMapMenu: MenuList = [
  {
    name: 'scenes.reliability.tasklist.settingsmenu.showmap',
    icon: Images.MAP,
    id: TaskListSettingsMapMenuIDs.SHOW_MAP,
  },
  {
    name: 'scenes.reliability.tasklist.settingsmenu.hidemap',
    icon: Images.MAP_OUTLINE,
    id: TaskListSettingsMapMenuIDs.HIDE_MAP,
  },
];

export const TaskListSettingsListTypeMenu: MenuList = [
  {
    name: 'scenes.reliability.tasklist.settingsmenu.grouplist',
    icon: Images.FORMAT_LIST_GROUP,
    id: TaskListSettingsListTypeMenuIDs.GROUP_LIST,
  },
  {
    name: 'scenes.reliability.tasklist.settingsmenu.flatlist',
    icon: Images.FORMAT_LIST_BULLETED,
    id: TaskListSettingsListTypeMenuIDs.FLAT_LIST,
  },
];

export const AssetWOScreenMenuList: MenuList = [
  {
    name: 'scenes.reliability.reliabilityscreen.addworkorder',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'addworkorder',
    id: 'addworkorder',
  },
];

export const WorkOrderLongPressMenuList: MenuList = [
  {
    name: 'scenes.reliability.workorderslist.select',
    icon: Images.CHECK_CIRCLE,
    accessibilityLabel: 'select',
    id: 'select',
  },
  {
    name: 'scenes.reliability.workorderslist.complete',
    icon: Images.CHECK_CIRCLE_OUTLINE,
    accessibilityLabel: 'complete',
    id: 'complete',
  },
  {
    name: 'scenes.reliability.workorderslist.edit',
    icon: Images.CIRCLE_EDIT_OUTLINE,
    accessibilityLabel: 'edit',
    id: 'edit',
  },
  {
    name: 'scenes.reliability.workorderslist.ignore',
    icon: Images.MINUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'ignore',
    id: 'ignore',
  },
];

/**
 * Select and complete have the same ids as in WorkOrderLongPressMenuList. Delete has none: a
 * handler that looks at ids alone gets undefined for it and needs the accessibility label.
 */
export const TaskLongPressMenuList: MenuList = [
  {
    name: 'scenes.reliability.tasklist.select',
    icon: Images.CHECK_CIRCLE,
    accessibilityLabel: 'select',
    id: 'select',
  },
  {
    name: 'scenes.reliability.tasklist.complete',
    icon: Images.CHECK_CIRCLE_OUTLINE,
    accessibilityLabel: 'complete',
    id: 'complete',
  },
  { name: 'scenes.reliability.tasklist.delete', icon: Images.DELETE_OUTLINE, accessibilityLabel: 'delete' },
];

/**
 * No entry has an id here, so accessibility labels or names tell them apart. 'newticket' also
 * marks the ticket entry of LaborFloatingButtonMenuList, although the label keys differ.
 */
export const JobInfoFloatingButtonMenuList: MenuList = [
  { name: 'scenes.jobs.jobinfo.addform', icon: Images.FILE_DOCUMENT_OUTLINE, accessibilityLabel: 'addform' },
  {
    name: 'scenes.jobs.jobinfo.addserviceticket',
    icon: Images.CURRENCY_USD_CIRCLE_OUTLINE,
    accessibilityLabel: 'newticket',
  },
  { name: 'scenes.jobs.jobinfo.editjob', icon: Images.CIRCLE_EDIT_OUTLINE, accessibilityLabel: 'editjob' },
];

/**
 * Has to stand above LaborFloatingButtonMenuList, which reads it during loading; a const that is
 * read before its declaration throws.
 */
export const LaborSubFloatingButtonMenuList: MenuList = [
  {
    name: 'scenes.jobs.joblineitems.floatingbutton.preworkauth',
    icon: Images.SIGNATURE_FREEHAND,
    accessibilityLabel: 'preworkauth',
    id: 'preworkauth',
  },
  {
    name: 'scenes.jobs.joblineitems.floatingbutton.addlabor',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'laborandequipment',
    id: 'laborandequipment',
  },
  {
    name: 'scenes.jobs.joblineitems.floatingbutton.addpart',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'partsandmaterial',
    id: 'partsandmaterial',
  },
  {
    name: 'scenes.jobs.joblineitems.floatingbutton.onsitepurchase',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'onsitepurchase',
    id: 'onsitepurchase',
  },
];

/**
 * Starts as two rows. Unfolding the second shows the four entries of its submenu in place, with
 * the ticket entry still there.
 */
export const LaborFloatingButtonMenuList: MenuList = [
  {
    name: 'scenes.jobs.joblineitems.addserviceticket',
    icon: Images.CURRENCY_USD_CIRCLE_OUTLINE,
    accessibilityLabel: 'newticket',
  },
  {
    name: 'scenes.jobs.joblineitems.floatingbutton.newlineitem',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'addlineitem',
    id: 'addlineitem',
    submenu: LaborSubFloatingButtonMenuList,
    collapsable: true,
    collapsed: true,
  },
];

/**
 * Labels and accessibility labels equal those of the last two entries in
 * LaborSubFloatingButtonMenuList, but the ids are left out. Code that serves both menus can't go
 * by id.
 */
export const STAddPartFloatingButtonMenuList: MenuList = [
  {
    name: 'scenes.jobs.joblineitems.floatingbutton.addpart',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'partsandmaterial',
  },
  {
    name: 'scenes.jobs.joblineitems.floatingbutton.onsitepurchase',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'onsitepurchase',
  },
];

/**
 * Here the entries have ids but no accessibility labels, the reverse of the list above.
 */
export const STAddLineItemsFloatingButtonMenuList: MenuList = [
  { name: 'scenes.jobs.addlineitemsmenu.addlineitem', icon: Images.FILE_DOCUMENT_OUTLINE, id: 'addLineItem' },
  {
    name: 'scenes.jobs.addlineitemsmenu.peopletoallitems',
    icon: Images.ACCOUNT,
    id: 'addPeopleToAllLineItems',
  },
];

/**
 * With neither ids nor accessibility labels, the label key is what names an entry, so replacing a
 * key also changes what a handler has to compare with.
 */
export const ImpersonateFloatingButtonMenuList: MenuList = [
  { name: 'scenes.tools.toolsscreen.logoutbutton', icon: Images.LOGOUT },
  { name: 'scenes.login.clientaccountslist.impersonate.impersonateuser', icon: Images.ACCOUNT_SWITCH },
];

/**
 * The label keys have to be spelt as in the translations, and code that compares the accessibility
 * labels has to match them letter for letter.
 */
export const AssetSectionSelectionLongPressMenuList: MenuList = [
  {
    name: 'components.selectionlist.selectallchildern',
    icon: Images.CHECK_CIRCLE_OUTLINE,
    accessibilityLabel: 'selectAllChildern',
  },
  {
    name: 'components.selectionlist.deselectallchildern',
    icon: Images.CHECKBOX_BLANK_CIRCLE_OUTLINE,
    accessibilityLabel: 'unselectAllChildern',
  },
];

/**
 * The id 'editasset' is not MenuIDs.EDIT_ASSET, which is 'editAsset'. AssetDetailsAddMenu uses
 * that one under the same label, so a handler for both menus has to know both spellings.
 */
export const PMChartMobileFloatingButtonMenu: MenuList = [
  {
    name: 'scenes.common.addasset.editasset',
    icon: Images.CIRCLE_EDIT_OUTLINE,
    accessibilityLabel: 'editasset',
    id: 'editasset',
  },
  {
    name: 'scenes.pmcharts.addcomponent',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'addcomponent',
    id: 'addcomponent',
  },
  {
    name: 'scenes.pmcharts.addsection',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'addsection',
    id: 'addsection',
  },
  { name: 'scenes.pmcharts.copyto', icon: Images.CONTENT_COPY, accessibilityLabel: 'copyto', id: 'copyto' },
  {
    name: 'scenes.pmcharts.quickadd',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'quickadd',
    id: 'quickadd',
  },
  {
    name: 'scenes.pmcharts.applyassettemplate',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'applyassettemplate',
    id: 'applyassettemplate',
  },
];

/**
 * Both entries have the same icon and no id, so only the name tells them apart.
 */
export const PMChartProgramFloatingButtonMenu: MenuList = [
  { name: 'scenes.pmcharts.addcomponent', icon: Images.PLUS_CIRCLE_OUTLINE },
  { name: 'scenes.pmcharts.addsection', icon: Images.PLUS_CIRCLE_OUTLINE },
];

export const PMChartEditDeleteMenu: MenuList = [
  { name: 'global.select', icon: Images.CHECK_CIRCLE, accessibilityLabel: 'select' },
  { name: 'global.edit', icon: Images.CIRCLE_EDIT_OUTLINE, accessibilityLabel: 'edit' },
  { name: 'global.duplicate', icon: Images.CONTENT_DUPLICATE, accessibilityLabel: 'duplicate' },
  { name: 'global.delete', icon: Images.DELETE_OUTLINE, accessibilityLabel: 'delete' },
];

export const AssetSectionAddMenuList: MenuList = [
  { name: 'scenes.pmcharts.addcomponent', icon: Images.PLUS_CIRCLE_OUTLINE },
  { name: 'scenes.pmcharts.quickadd', icon: Images.PLUS_CIRCLE_OUTLINE },
];

/**
 * The id 'addcomponent' belongs to the entry that unfolds the submenu. The submenu's own component
 * entry has no id and is known by its name, 'scenes.pmcharts.addcomponent'.
 */
export const PMChartAssetSectionMenu: MenuList = [
  { name: 'global.edit', icon: Images.CIRCLE_EDIT_OUTLINE },
  { name: 'global.duplicate', icon: Images.CONTENT_DUPLICATE },
  {
    name: 'global.add',
    icon: Images.PLUS,
    accessibilityLabel: 'addcomponent',
    id: 'addcomponent',
    submenu: AssetSectionAddMenuList,
    collapsable: true,
    collapsed: true,
  },
  { name: 'global.delete', icon: Images.DELETE_OUTLINE },
];

export const PMChartTaskEditDeleteMenu: MenuList = [
  { name: 'global.edit', icon: Images.CIRCLE_EDIT_OUTLINE },
  { name: 'global.delete', icon: Images.DELETE_OUTLINE },
];

export const LinkToMenu: MenuList = [
  {
    name: 'scenes.common.addasset.linktocode',
    icon: Images.QRCODE_SCAN,
    accessibilityLabel: 'linkToCode',
    id: MenuIDs.LINK_TO_CODE,
  },
  {
    name: 'scenes.common.addasset.linktonfc',
    icon: Images.NFC_READ,
    accessibilityLabel: 'linkToNFC',
    id: MenuIDs.LINK_TO_NFC,
  },
];

/**
 * The link entry starts unfolded, so both ways of linking are visible without a further tap.
 */
export const AssetDetailsAddMenu: MenuList = [
  {
    name: 'scenes.common.addasset.editasset',
    icon: Images.IMAGE_EDIT_OUTLINE,
    accessibilityLabel: 'editasset',
    id: MenuIDs.EDIT_ASSET,
  },
  {
    name: 'scenes.common.addasset.linkto',
    accessibilityLabel: 'linkTo',
    id: MenuIDs.LINK_TO,
    submenu: LinkToMenu,
    collapsable: true,
    collapsed: false,
  },
];

export const PMSetupAssetComponentTaskEditMenu: MenuList = [
  {
    name: 'scenes.pmsetup.assetgroupnewroute.edittask',
    icon: Images.CIRCLE_EDIT_OUTLINE,
    accessibilityLabel: 'editComponentTask',
  },
  {
    name: 'scenes.pmsetup.assetgroupnewroute.changeroute',
    icon: Images.DIRECTIONS,
    accessibilityLabel: 'changeRoute',
  },
];

export const InventoryScreenButtonMenuList: MenuList = [
  { name: 'scenes.tools.inventory.workorder', icon: '', accessibilityLabel: 'workorder' },
  { name: 'scenes.tools.inventory.job', icon: '', accessibilityLabel: 'job' },
];

export const DispatchJobHomeScreenMenuList: MenuList = [
  {
    name: 'scenes.tools.dispatch.createjob',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'createjob',
  },
  { name: 'scenes.tools.dispatch.downloadjobs', icon: Images.DOWNLOAD, accessibilityLabel: 'downloadjobs' },
];

/**
 * Runs parallel to the plural list: index 2 is the month here and the months there.
 */
export const singularFrequencyUnits: MenuList = [
  { name: 'scenes.pmcharts.frequencyvalues.day' },
  { name: 'scenes.pmcharts.frequencyvalues.week' },
  { name: 'scenes.pmcharts.frequencyvalues.month' },
  { name: 'scenes.pmcharts.frequencyvalues.year' },
];

/**
 * A unit added to one list needs its partner at the same position in the other, or an index
 * carried across would name a different unit.
 */
export const pluralFrequencyUnits: MenuList = [
  { name: 'scenes.pmcharts.frequencyvalues.days' },
  { name: 'scenes.pmcharts.frequencyvalues.weeks' },
  { name: 'scenes.pmcharts.frequencyvalues.months' },
  { name: 'scenes.pmcharts.frequencyvalues.years' },
];
