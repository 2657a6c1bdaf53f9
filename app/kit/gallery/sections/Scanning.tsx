/*
 * Runs the scanner against a list of codes kept here. Each successful scan adds a code, and the
 * length of the list goes back to the scanner as its current count, next to the limits of two and
 * five.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Button } from '../../controls/Button';
import { QRScanner } from '../../scanning/QRScanner';
import { globalSS } from '../../tokens/globalSS';
import { testProps } from '../../tokens/testProps';
import { Example } from '../Example';

export function Scanning() {
  const [codes, setCodes] = useState<string[]>([]);
  // Each press stores the current time, so the scanner gets a new value every time, which a flag
  // would need resetting for.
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
