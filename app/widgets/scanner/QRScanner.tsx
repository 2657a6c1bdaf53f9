import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { Button } from '@/app/kit/controls/Button';
import { useIsInFront } from '@/platform/useIsInFront';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { type CameraProblem, CodeCamera, type CodeRead } from '@/platform/codeReader/CodeCamera';
import { NFCScreen } from './NFCScreen';
import { recordPresence } from './recordPresence';
import { ScanCounters, type ScanCountersProps } from './ScanCounters';
import { ScanFrame } from './ScanFrame';
import { type ScanType, ScanTypes } from './trackScanEvent';
import { TypedCode } from './TypedCode';

export interface QRScannerProps extends ScanCountersProps {
  /** Gets each code that isn't blank, as it was read. Nothing more is read until the scanner is armed again. */
  onScanSuccess: (read: CodeRead) => void;
  /** The header's way out. */
  onScanCancel?: () => void;
  /** Shows the bar with the counters and the way to the tag reader. */
  allowNFCScan?: boolean;
  /** Arms the scanner again each time it turns true. */
  reactivateScan?: boolean;
  /** Arms the scanner again with each new value. */
  reactivateScanTimestamp?: number;
  showHeader?: boolean;
  defaultScanType?: ScanType;
  /** Whoever scans an asset's code has been there: that is recorded. */
  createPresenceAction?: boolean;
}

/** The one view that reads codes: from the camera, from a tag, or typed where there is no camera. */
export function QRScanner(props: QRScannerProps) {
  const { onScanSuccess, onScanCancel, reactivateScan, reactivateScanTimestamp } = props;
  const { allowNFCScan = true, createPresenceAction = true, defaultScanType = ScanTypes.QRCODE } = props;
  const isInFront = useIsInFront();
  const [size, setSize] = useState({ width: 0, height: 0 });
  const [problem, setProblem] = useState<CameraProblem | null>(null);
  const [attempt, setAttempt] = useState(0);
  // Each arming has a number and is good for one read. The camera may see the code again before the screen is redrawn.
  const [arming, setArming] = useState(0);
  const arm = () => setArming((number) => number + 1);
  const [usedArming, setUsedArming] = useState(-1);
  const lastUsed = useRef(-1);
  const [tagReader, setTagReader] = useState<'closed' | 'open' | 'closing'>('closed');

  const [asked, setAsked] = useState({ reactivateScan, reactivateScanTimestamp });
  if (asked.reactivateScan !== reactivateScan || asked.reactivateScanTimestamp !== reactivateScanTimestamp) {
    setAsked({ reactivateScan, reactivateScanTimestamp });
    if (reactivateScan || reactivateScanTimestamp) arm();
  }
  const [scanType, setScanType] = useState<ScanType>(ScanTypes.QRCODE);
  if (scanType !== defaultScanType) {
    setScanType(defaultScanType);
    if (defaultScanType === ScanTypes.NFC) setTagReader('open');
  }

  const handle = (read: CodeRead) => {
    if (read.data.trim()) {
      if (createPresenceAction) void recordPresence(read.data);
      onScanSuccess(read);
      return;
    }
    showAlertWithMultipleActions(
      translator('scenes.tools.scanner.scanemptytitle'),
      translator('scenes.tools.scanner.scanemptymessage'),
      [{ text: translator('global.close'), onPress: arm }],
    );
  };
  const disarm = () => {
    lastUsed.current = arming;
    setUsedArming(arming);
  };
  const handleOnce = (read: CodeRead) => {
    if (lastUsed.current === arming) return;
    disarm();
    handle(read);
  };
  /** Given on purpose, so it counts while the camera rests, too. */
  const handleGiven = (data: string) => {
    disarm();
    handle({ data });
  };

  if (!isInFront) return null;
  if (tagReader !== 'closed') {
    return (
      <RenderModalView type={null} paddingTop={0} onBackPressed={() => setTagReader('closing')}>
        <NFCScreen
          forceClosed={tagReader === 'closing'}
          onScanCancel={() => setTagReader('closed')}
          onScanSuccess={(data) => {
            setTagReader('closed');
            // Many labels hold a tag and a code: the camera must not read what the tag has just told.
            handleGiven(data);
          }}
        />
      </RenderModalView>
    );
  }
  return (
    <View style={styles.screen}>
      {props.showHeader ? (
        <FormModalHeader
          label={translator('navigation.appnavigator.scanner')}
          labelLeft={translator('scenes.tools.scanner.done')}
          isLeftEnabled
          onCancel={onScanCancel}
        />
      ) : null}
      <View style={globalSS.flex1} onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}>
        <CodeCamera
          key={attempt}
          isArmed={arming !== usedArming}
          onRead={handleOnce}
          onProblem={setProblem}
        />
        {problem ? (
          <TypedCode
            problem={problem}
            onSubmit={handleGiven}
            onRetry={() => {
              setProblem(null);
              setAttempt(attempt + 1);
            }}
          />
        ) : (
          <ScanFrame {...size} />
        )}
        {allowNFCScan ? (
          <View style={problem ? styles.barBelow : styles.bar}>
            <ScanCounters {...props} />
            <Button
              buttonType="secondary"
              iconName={Images.NFC_READ}
              text={translator('utils.nfc.startscan')}
              onPress={() => setTagReader('open')}
            />
          </View>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: globalStyles.colorGray900 },
  bar: { position: 'absolute', bottom: 15, left: 10, right: 10 },
  barBelow: { marginBottom: 15, marginHorizontal: 10 },
});
