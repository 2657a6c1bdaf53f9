const job = ['jobstab', 'Open Jobs', '#12005'];
const lineItems = [...job, 'Line Items'];
const groups = ['toolstab', 'PM Setup', 'Alder Ridge site', 'Yard', "Driver's row"];
const scanned = ['maintenancetab', 'qrcode-scan', 'Type the code instead', 'OK'];
const ticket = [
  ...lineItems,
  'Floating Menu Button',
  'newticket',
  'Technician',
  'partstab',
  'V-belt',
  'Create Ticket',
];

/**
 * Ways to what only certain rows of the sample company lead to, for each user. A step is a control's English label, its
 * test id or a part of its text.
 */
export const paths: Record<string, string[][]> = {
  tech: [
    ticket,
    [...ticket, 'Next'],
    [...ticket, 'Next', 'Next'],
    [...ticket, 'Next', 'Next', 'Review and Sign'],
    [...lineItems, "Ciarán O'Hara"],
    [...lineItems, 'partstab', 'Check Out Parts'],
    [...scanned, 'Link to Asset', 'EX-106'],
    [...scanned, 'Link to Inventory', 'Air filter'],
    ['maintenancetab', 'All Open', 'Révision générale', 'Parts'],
    ['timetab', 'Submit'],
  ],
  lead: [
    ['toolstab', 'PM Setup', 'Yes'],
    groups,
    [...groups, 'Assets with unscheduled tasks'],
    ['toolstab', 'PM Setup', 'Routes', 'Monday round'],
    ['toolstab', 'Assets', 'Map', 'Add'],
    ['toolstab', 'Asset Maps', 'Station 7'],
    ['toolstab', 'Dispatch', '#12005', 'Line Items', 'Technician'],
    ['toolstab', 'Dispatch', '#12005', 'Floating Menu Button', 'editjob'],
  ],
  plant: [
    ['timetab'],
    ['maintenancetab', 'All Open', 'Révision générale', 'Check belt tension', 'Status', 'Done', 'Asset Scan'],
  ],
};
