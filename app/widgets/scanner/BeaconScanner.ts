/*
 * Finds the battery voltage of a beacon by listening to its radio frames, one scan at a time. A
 * scan is answered at once from beacons heard earlier; otherwise it checks the radio, asks for
 * permissions, registers its listeners, starts the radio and waits for a matching frame or the
 * timeout. The scan held in `current` is the shared state that decides everything: after each wait
 * the code checks that it is still the same one, and whatever ends a scan goes through stopScan.
 * Starting and stopping the radio share one queue, so they run in the order they were asked for.
 */
import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { settingsButton } from '@/app/kit/windows/settingsButton';
import { translator } from '@/app/strings/translator';
import { trackFailure } from '@/platform/analytics';
import {
  beaconEvents,
  beaconPermissions,
  hasBeaconRadio,
  startScanning,
  stopScanning,
} from '@/platform/beacons';
import type { BeaconFrame } from '@/platform/beacons/decodeFrame';
import { PermissionErrorResults, requestPermissions } from '@/platform/permissions';
import { inQueue } from '@/platform/serialQueue';

/** Millivolts; "0" when the beacon wasn't heard in time; null when there was no listening, or it was given up. */
type Voltage = number | '0' | null;

/**
 * One request and what must be undone when it ends. The timeout is missing until the radio runs.
 */
interface Scan {
  resolve: (voltage: Voltage) => void;
  listeners: { remove(): void }[];
  timeout?: ReturnType<typeof setTimeout>;
}

const PATIENCE = 60_000;

/** A stop must not overtake the start that it is meant for. */
const inTurn = (order: () => Promise<void>) => inQueue('beacon radio', order);

/**
 * Makes spellings comparable: 'bb:0c' and 'BB0C' both give 'BB0C'. A missing id stays undefined
 * and so matches no code.
 */
const bare = (id: string | undefined) => id?.replace(/:/g, '').toUpperCase();
const matches = ({ uid, instanceID }: BeaconFrame, code: string) =>
  bare(uid) === bare(code) || bare(instanceID) === bare(code);

/**
 * Failures may arrive as errors or as bare strings; anything else gives an empty text.
 */
const messageOf = (failure: unknown) =>
  failure instanceof Error ? failure.message : typeof failure === 'string' ? failure : '';

function tellRefusal(failure: unknown): void {
  const title = translator('utils.alerts.title.permissionerror');
  if (messageOf(failure) === PermissionErrorResults.DENIED) {
    showAlertWithMultipleActions(title, translator('utils.alerts.messages.permissionerrormsg'), [
      { text: translator('global.cancel'), style: 'cancel' },
      { ...settingsButton(), text: translator('scenes.tools.toolsscreen.settingsbutton') },
    ]);
  } else if (messageOf(failure) === PermissionErrorResults.UNAVAILABLE) {
    showAutoDismissAlert(title, translator('utils.alerts.messages.blscanningunavailable'));
  } else trackFailure(TrackEvent.ACTION_ERROR, 'BeaconScanner.scan', failure);
}

function tellStartFailure(failure: unknown): void {
  const reason = messageOf(failure);
  showAutoDismissAlert(
    'Beacon Error',
    reason ? `Beacon Permissions error: ${reason}` : 'Unknown Beacon Permission Error',
  );
}

class Listener {
  /** All beacons heard so far, each with the first name and voltage that it sent, until a scan asks for it. */
  private devices: BeaconFrame[] = [];
  /**
   * Compared by identity: a scan that no longer stands here is over, even if a newer one has taken
   * its place.
   */
  private current: Scan | null = null;

  /** Takes a beacon's radio address or its instance id. The person is told of whatever goes wrong. */
  scan(code: string): Promise<Voltage> {
    // A new scan ends the one before, whose caller gets null.
    this.stopScan(true);
    const known = this.devices.find((device) => device.voltage !== undefined && matches(device, code));
    if (known) {
      // A stored voltage answers one scan only; the next one has to hear the beacon anew.
      this.removeDevice(code);
      return Promise.resolve(known.voltage ?? null);
    }
    return new Promise((resolve) => {
      this.current = { resolve, listeners: [] };
      void this.listen(this.current, code);
    });
  }

  /** With `cancel`, whoever waits gets null. */
  stopScan(cancel = false): void {
    const scan = this.current;
    if (!scan) return;
    // Cleared before anything else, so that a listen still waiting for the radio or a permission
    // finds its scan over.
    this.current = null;
    clearTimeout(scan.timeout);
    for (const listener of scan.listeners) listener.remove();
    // Not awaited: the order waits its turn behind a start still under way, and a failure is only
    // recorded.
    inTurn(stopScanning).catch((failure: unknown) =>
      trackFailure(TrackEvent.ACTION_ERROR, 'BeaconScanner.stopScan', failure),
    );
    // Without `cancel` the promise stays open, since `end` stops first and then resolves it with
    // its own value.
    if (cancel) scan.resolve(null);
  }

  /**
   * Joins the frames of one beacon by radio address, as instance id and voltage come separately.
   * What is there stays: after 2900, a later 2800 changes nothing. Only an empty value or a
   * voltage of 0 gives way to a later one.
   */
  private addDevice(frame: BeaconFrame): BeaconFrame {
    const device = this.devices.find(({ uid }) => uid === frame.uid);
    if (!device) {
      this.devices.push({ ...frame });
      return frame;
    }
    if (frame.instanceID) device.instanceID ||= frame.instanceID;
    if (frame.voltage !== undefined) device.voltage ||= frame.voltage;
    return device;
  }

  /**
   * Forgets the instance id too, so a later scan by that id needs both frames again.
   */
  private removeDevice(code: string): void {
    this.devices = this.devices.filter((device) => !matches(device, code));
  }

  private async listen(scan: Scan, code: string): Promise<void> {
    const isOver = () => this.current !== scan;
    // The first ending wins: a frame, a failure or the timeout that comes after it finds the scan
    // over and does nothing, so one alert at most is shown and the caller gets one answer.
    const end = (voltage: Voltage, tell?: () => void) => {
      if (isOver()) return;
      this.stopScan();
      tell?.();
      scan.resolve(voltage);
    };
    try {
      if (!(await hasBeaconRadio())) throw new Error(PermissionErrorResults.UNAVAILABLE);
      // Someone who has given up the scan meanwhile shouldn't be asked for permissions.
      if (!isOver()) await requestPermissions(beaconPermissions());
    } catch (failure) {
      end(null, () => tellRefusal(failure));
    }
    if (isOver()) return;

    const hear = (frame: BeaconFrame) => {
      const device = this.addDevice(frame);
      // Either frame may come last. A scan by instance id goes on until the beacon has sent both;
      // other beacons stay in the list for later scans.
      if (device.voltage === undefined || !matches(device, code)) return;
      this.removeDevice(code);
      end(device.voltage);
    };
    // Registered before the radio starts, so that the earliest frames are heard. No wait lies
    // between the check above and this line, so a scan that was stopped gets no listeners that
    // nobody would remove.
    scan.listeners = [
      beaconEvents.addListener('onTelemetryFrame', hear),
      beaconEvents.addListener('onUIDFrame', hear),
    ];
    try {
      await inTurn(startScanning);
    } catch (failure) {
      end(null, () => tellStartFailure(failure));
    }
    // A frame or a stop may have ended the scan while the radio was starting; stopScan could no
    // longer clear a timer set now.
    if (isOver()) return;

    const tellTimeout = () =>
      showAutoDismissAlert(
        translator('utils.alerts.title.beacontimeout'),
        translator('utils.alerts.messages.beacontimeoutmsg'),
      );
    // The minute counts from the running radio, so time spent on the permission question isn't
    // taken from it.
    scan.timeout = setTimeout(() => end('0', tellTimeout), PATIENCE);
  }
}

/** Listens for the battery voltage of one beacon at a time. */
export const BeaconScanner = new Listener();
