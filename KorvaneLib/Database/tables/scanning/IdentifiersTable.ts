import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { IdentifierType } from '@/app/constants/seededIDs';
import { INTERNAL_URL_ENDING } from '@/app/constants/serviceCodes';
import { type TextIn, type TextKey, textsOf, translator } from '@/app/strings/translator';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { empty, sql } from '@/platform/database/sql';

export const identifierColumns = [
  new ColumnDefinition('identifierID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('code', ColumnType.TEXT, true),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('identifierTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, true),
  new ColumnDefinition('lastPrintedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('isPublic', ColumnType.BOOLEAN, false, 0),
] as const;

export type IdentifierRow = PatchableRowOf<typeof identifierColumns>;

const lastSegment = (code: string) => code.slice(code.lastIndexOf('/') + 1);

/** The id that one of the company's own labels carries; nothing for any other code. */
function labelID(code: string | null): string | null {
  const id = lastSegment(code ?? '');
  return code?.includes(INTERNAL_URL_ENDING) && id.length === 36 ? id : null;
}

const text = textsOf('scenes.reliability.assetdetails.linkto');

/** Gives the key of the button that was pressed. */
function ask<Button extends TextKey>(
  titleKey: TextIn<'scenes.reliability.assetdetails.linkto'>,
  message: string,
  buttons: readonly Button[],
): Promise<Button> {
  return new Promise((resolve) => {
    showAlertWithMultipleActions(
      text(titleKey),
      message,
      buttons.map((button) => ({ text: translator(button), onPress: () => resolve(button) })),
    );
  });
}

export class IdentifiersTable extends PatchableTable<IdentifierRow> {
  override readonly indexes = [['code COLLATE NOCASE'], ['entityID']];
  override readonly groups = [['entityID', 'entityTypeID']] as const;
  override readonly states = [{ column: 'entityID', closes: ['entityID'], yields: true }] as const;

  constructor() {
    super(
      'Identifiers',
      types.Identifiers,
      identifierColumns,
      'identifiers',
      'create-identifier',
      'update-identifier',
    );
  }

  /**
   * What a scanned code is linked to. Some codes are stored by the last piece of their address only. A label outlives the
   * thing that it was stuck to: once that is deleted, its code can be linked anew. Whoever stands before one that wasn't
   * has been there all the same: that is what `takesDeleted` is for.
   */
  async getIdentifierByCode(code: string, takesDeleted = false): Promise<IdentifierRow | null> {
    const codes = code.includes('/') ? [code, lastSegment(code)] : [code];
    for (const ofDeleted of takesDeleted ? [false, true] : [false]) {
      for (const stored of codes) {
        const found = await this.findLinked(stored, ofDeleted);
        if (found) return found;
      }
    }
    return null;
  }

  /** An unsaved record for a code. A label's row may be stored already: then its values are kept. */
  override async getNewRecord(code: string | null = null): Promise<WholeRow<IdentifierRow>> {
    const record = { ...(await super.getNewRecord()), code };
    const identifierID = labelID(code);
    return identifierID ? { ...record, identifierID, ...(await this.getEntity(identifierID)), code } : record;
  }

  async getExistingOrNewRecord(code: string): Promise<WholeRow<IdentifierRow>> {
    return (await this.getIdentifierByCode(code)) ?? this.getNewRecord(code);
  }

  /**
   * Links a code without a question, wherever it led before. The server may know a label that isn't here yet, and what
   * it is linked to. So its row is made only where it is missing, and the link is a change of it.
   */
  linkCode(code: string, entityID: string, entityTypeID: number): Promise<IdentifierRow> {
    return this.inTransaction(async ({ Identifiers }) => {
      const identifier = await Identifiers.getExistingOrNewRecord(code);
      if (labelID(code) && !(await Identifiers.getEntity(identifier.identifierID)))
        await Identifiers.saveNewEntities([identifier]);
      const linked = {
        ...identifier,
        code,
        entityID,
        entityTypeID,
        identifierTypeID: IdentifierType.external,
      };
      await Identifiers.saveEntity(linked);
      return linked;
    });
  }

  /**
   * Frees a code, unless it has been linked to something else in the meantime. Two people may have linked it to the same
   * thing, each with a row: neither may lead there any more.
   */
  unlinkCode(identifierID: string, entityID: string): Promise<IdentifierRow> {
    return this.inTransaction(async ({ Identifiers }) => {
      const codeOf = ({ code }: IdentifierRow) => lastSegment(code ?? '').toLowerCase();
      const identifier = (await Identifiers.getEntity(identifierID))!;
      const ofEntity = await Identifiers.db.getFilteredData<IdentifierRow>({
        table: Identifiers,
        filter: new Filter('entityID', entityID),
      });
      for (const row of ofEntity)
        if (codeOf(row) === codeOf(identifier))
          await Identifiers.changeEntity(row.identifierID!, { entityID: null, entityTypeID: null });
      return (await Identifiers.getEntity(identifierID))!;
    });
  }

  /** Links a code, after asking when it is linked elsewhere. Gives null when nothing was linked. */
  async createIdentifierFromScannedCode(
    entityID: string,
    entityTypeID: number,
    code: string,
  ): Promise<IdentifierRow | null> {
    const identifier = await this.getIdentifierByCode(code);
    if (!identifier) return this.linkCode(code, entityID, entityTypeID);
    if (isSameID(identifier.entityID, entityID)) {
      await ask('alreadylinkedtitle', text('alreadylinkedmessage'), ['global.ok']);
      return null;
    }
    const current = await this.describeLink(identifier);
    const answer = await ask(
      'existinglinktitle',
      `${text('existinglinkmessage')} (${current}) ${text('existinglinkchange')}`,
      ['global.cancel', 'global.change'],
    );
    if (answer === 'global.cancel') return null;
    const now = await this.getIdentifierByCode(code);
    // A download may have brought another link since the question.
    return isSameID(now?.entityID, identifier.entityID)
      ? this.changeEntity(identifier.identifierID!, { entityID, entityTypeID })
      : this.createIdentifierFromScannedCode(entityID, entityTypeID, code);
  }

  /**
   * Two people without a signal may have linked one code: the later link counts, on all phones. A link may spell an id in
   * other letters than the asset or part itself, by whose own all that belongs to it is found.
   */
  private async findLinked(code: string, takesDeleted: boolean): Promise<IdentifierRow | null> {
    const isLive = sql`AND IFNULL(A.deleted, 0) = 0 AND IFNULL(P.deleted, 0) = 0`;
    const found = await this.db.getItemByQuery2<IdentifierRow & { ownID: string }>(
      this.tableName,
      sql`SELECT I.*, COALESCE(A.assetID, P.productID, I.entityID) AS ownID FROM Identifiers I
        LEFT JOIN Asset A ON A.assetID = I.entityID COLLATE NOCASE
        LEFT JOIN Products P ON P.productID = I.entityID COLLATE NOCASE
        WHERE I.entityID IS NOT NULL AND I.code = ${code} COLLATE NOCASE ${takesDeleted ? empty : isLive}
        ORDER BY DATETIME(I.updatedOn) DESC, I.identifierID LIMIT 1`,
    );
    if (!found) return null;
    const { ownID, ...identifier } = found;
    return { ...identifier, entityID: ownID };
  }

  /** The kind and the name of what the code is linked to; the kind alone when it isn't on the device. */
  private async describeLink({ entityID, entityTypeID }: Entity<IdentifierRow>): Promise<string> {
    const { Asset, Products, Components } = this.tables;
    const named = (kind: TextIn<'global.entities'>, name: string | null | undefined) =>
      [translator(`global.entities.${kind}`), name].filter(Boolean).join(': ');
    switch (entityTypeID) {
      case EntityTypeID.assets:
        return named('assets', Asset.getDisplayName((await Asset.getEntity(entityID)) ?? {}));
      case EntityTypeID.products:
        return named('parts', (await Products.getEntity(entityID))?.name);
      case EntityTypeID.components:
        return named('components', (await Components.getEntity(entityID))?.description);
      default:
        return `${text('unknowntype')}: ${entityTypeID}`;
    }
  }
}
