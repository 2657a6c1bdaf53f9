import { KorvaneLogoSVG } from '../../logos/KorvaneLogoSVG';
import { OndramarkLogoSVG } from '../../logos/OndramarkLogoSVG';
import { TesmorLogoSVG } from '../../logos/TesmorLogoSVG';
import { VerantikoLogoSVG } from '../../logos/VerantikoLogoSVG';
import { Example } from '../Example';

/** As the first screen of each edition shows them. */
export const Logos = () => (
  <>
    <Example state="Korvane">
      <KorvaneLogoSVG width={228} height={150} />
    </Example>
    <Example state="Ondramark">
      <OndramarkLogoSVG width={228} height={154} />
    </Example>
    <Example state="Verantiko">
      <VerantikoLogoSVG width={300} />
    </Example>
    <Example state="Tesmor">
      <TesmorLogoSVG />
    </Example>
  </>
);
