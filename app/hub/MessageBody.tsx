import type { MessageRow } from '@/KorvaneLib/Database/tables/hub/MessageTable';
import { MentionOutputMetadata } from './MentionOutputMetadata';
import { MentionOutput } from './mentions/MentionOutput';

/** What somebody wrote, or the event that the server tells of. */
export const MessageBody = ({ message, fullText }: { message: MessageRow; fullText?: boolean }) =>
  message.messageText ? (
    <MentionOutput mentionText={message.messageText} fullText={fullText} />
  ) : (
    <MentionOutputMetadata messageTypeID={message.messageTypeID} metadata={message.metadata} />
  );
