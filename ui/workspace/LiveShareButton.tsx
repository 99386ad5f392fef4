import { Share2 } from 'lucide-react';
import { Suspense, useState } from 'react';
import { Button } from '../core/controls/Button';
import { Hint } from '../core/controls/Hint';
import { useNarrowScreen } from '../core/page/useNarrowScreen';
import { usePick } from '../core/texts/lang';
import { translatePositionWord } from '../model/uiLabels';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';
import { ShareDialog, useSendSoonWhileShared } from '../sharing/sharing';

/** Lets others follow the open match. */
export function LiveShareButton() {
  const pick = usePick();
  const { id, homeTeam, awayTeam } = useMatchPart('match');
  const isLoading = useMatchPart('loadingMatch');
  const { flushPersist } = useMatchOperations();
  const isCompact = useNarrowScreen(1800);
  const [isOpen, setOpen] = useState<boolean>();
  const label = pick('Live share', 'مشاركة مباشرة');
  return (
    <>
      <Hint
        en="Share this match live (view only) with a coach or analysts."
        ar="مشاركة المباراة مباشرة (مشاهدة فقط) مع مدرب أو جهاز تحليل الأداء."
        side="bottom"
      >
        <Button
          variant="ghost"
          icon={<Share2 />}
          aria-label={label}
          disabled={isLoading}
          onClick={() => setOpen(true)}
          className="px-2"
        >
          {!isCompact && label}
        </Button>
      </Hint>
      {!isLoading && <SendsSoon matchId={id} />}
      {isOpen !== undefined && (
        <Suspense>
          <ShareDialog
            open={isOpen}
            onOpenChange={setOpen}
            matchId={id}
            title={pick(
              `${homeTeam.name} vs ${awayTeam.name}`,
              `${translatePositionWord(homeTeam.name, 'ar')} ضد ${translatePositionWord(awayTeam.name, 'ar')}`,
            )}
            beforeShare={async () => flushPersist()}
          />
        </Suspense>
      )}
    </>
  );
}

function SendsSoon({ matchId }: { matchId: string }) {
  useSendSoonWhileShared(matchId);
  return null;
}
