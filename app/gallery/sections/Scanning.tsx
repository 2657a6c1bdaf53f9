/*
 * Feeds a QR scanner and lists the codes it reports, with a button to arm it for the next scan.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Example } from '@/app/gallery/Example';
import { Button } from '@/app/kit/controls/Button';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { QRScanner } from '@/app/widgets/scanner/QRScanner';

export function Scanning() {
  // Each scan is appended, repeats included. The length goes back to the scanner as its current
  // count; the limits of 2 and 5 are passed on, not checked here.
  const [codes, setCodes] = useState<string[]>([]);
  // A timestamp rather than a flag, so that each later press changes the prop; a flag already true
  // would stay the same.
  const [armedAt, setArmedAt] = useState(0);
  return (
    <Example state="Reads one code at a time; two to five are asked for">
      <View style={styles.scanner}>
        <QRScanner
          createPresenceAction={false}
          reactivateScanTimestamp={armedAt}
          currentScanCount={codes.length}
          minimumScanCount={2}
          maximumScanCount={5}
          onScanSuccess={({ data }) => setCodes([...codes, data])}
        />
      </View>
      <Text {...testProps('Scanned codes')} style={[globalSS.fs3, globalSS.mv8]}>
        {codes.join(', ') || 'Nothing yet'}
      </Text>
      <Button text="Scan the next one" onPress={() => setArmedAt(Date.now())} />
    </Example>
  );
}

const styles = StyleSheet.create({ scanner: { height: 560 } });
