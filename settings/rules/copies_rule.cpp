// Copies in colour, copies in gray, and the sum of both.
#include <algorithm>

#include "settings/rules/rule_terms.h"

namespace {

struct Copies {
    WORD gray;
    WORD color;
    WORD Total() const { return static_cast<WORD>(gray + color); }
};

// How the user learns of the change. Without it the numbers follow silently.
struct Account {
    Reasons reasons;
    bool isTold = false;
    bool namesColor = false;  // colour copies made the gray ones change
};

// One kind may be out of reach: its copies go to the other. That is a loss only for a job that has
// both; all others just follow the colour mode.
void MoveConstrainedCopies(const RuleTerms& rule, Copies& copies, Account& account) {
    account.isTold = (copies.gray != 0 && copies.color != 0) || rule.IsLocked(kFeatureGrayCopies) ||
                     rule.IsLocked(kFeatureColorCopies);
    if (rule.IsConstrainedBySettings(kFeatureColorCopies, account.reasons)) {
        copies = {copies.Total(), 0};
    } else if (rule.IsConstrainedBySettings(kFeatureGrayCopies, account.reasons)) {
        copies = {0, copies.Total()};
    } else {
        account = {};
    }
}

// The sum differs from the number of copies: what the user changed counts.
void FollowChange(DWORD changedId, WORD wanted, WORD most, Copies& copies, Account& account) {
    const WORD total = copies.Total();
    if (changedId == kFeatureColorCopies) {
        if (total > most) {
            copies.color = std::min(copies.color, most);
            copies.gray = static_cast<WORD>(most - copies.color);
        } else if (copies.color == 0) {
            copies.color = 1;
            account.reasons.Add(kReasonSetGrayscale);
            account.isTold = true;
        }
    } else if (changedId == kFeatureGrayCopies) {
        if (total > most && copies.gray < most) {
            copies.color = static_cast<WORD>(most - copies.gray);
        } else if (total > most || total == 0) {
            copies = total == 0 ? Copies{1, copies.color} : Copies{static_cast<WORD>(most - 1), 1};
            account.isTold = account.namesColor = true;
        }
    } else {
        copies = copies.color == 0 ? Copies{wanted, 0} : Copies{0, wanted};
    }
}

// The printer fixes the sum: the kind that the user didn't change takes the rest.
Copies ShareOut(DWORD changedId, WORD sum, const Copies& copies) {
    const WORD gray = changedId == kFeatureGrayCopies    ? std::min(copies.gray, sum)
                      : changedId == kFeatureColorCopies ? sum - std::min(copies.color, sum)
                      : copies.color == 0                ? sum
                                                         : 0;
    return {gray, static_cast<WORD>(sum - gray)};
}

// Both numbers are the printer's, and so is their sum.
void AddLockedCopies(const RuleTerms& rule) {
    for (IDevMode* each : {static_cast<IDevMode*>(&rule.settings), rule.manager.GetDefaultCopy()})
        WriteBlock(each, kFeatureCopies,
                   static_cast<WORD>(ReadField(each, kFeatureGrayCopies) +
                                     ReadField(each, kFeatureColorCopies)));
}

}  // namespace

void CheckCopies(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    WORD wanted = 0;
    if (!settings.HasColorAndGrayCopies() || !ReadBlock(&settings, kFeatureCopies, wanted)) return;

    const bool isGrayLocked = rule.IsLocked(kFeatureGrayCopies);
    const bool isColorLocked = rule.IsLocked(kFeatureColorCopies);
    if (isGrayLocked && isColorLocked) return AddLockedCopies(rule);
    const CopyLimits limits = settings.GetMaxCopies();
    Copies copies{settings.Value(kFeatureGrayCopies), settings.Value(kFeatureColorCopies)};
    Account account;
    MoveConstrainedCopies(rule, copies, account);
    // A number that the printer fixes can't follow its parts.
    const bool isTotalFixed =
        rule.IsLocked(kFeatureCopies) && !settings.HasCapability(kCapabilityLockMode);
    if (copies.Total() != wanted && isTotalFixed)
        copies = ShareOut(rule.changedId, wanted, copies);
    else if (copies.Total() != wanted)
        FollowChange(rule.changedId, wanted, static_cast<WORD>(limits.total), copies, account);
    // The colour mode may have changed with them.
    if (copies.gray != 0 && copies.color == 0 && settings.IsColorOn() && !isGrayLocked &&
        !isColorLocked)
        copies = {0, copies.Total()};
    copies.gray = static_cast<WORD>(std::min<DWORD>(copies.gray, limits.gray));
    copies.color = static_cast<WORD>(std::min<DWORD>(copies.color, limits.color));

    // The kind that the printer fixes keeps its number, and the other one goes back.
    const auto store = [&](CapabilityType id, WORD count) {
        WriteFeatureWord(rule.manager.GetScratchCopy(), id, count);
        if (account.isTold) return rule.Restore(id);
        WriteFeatureWord(&settings, id, count);
        return false;
    };
    const auto restore = [&](CapabilityType id) {
        return rule.manager.Reset(id, account.isTold, true);
    };
    bool changed = false;
    if (!isGrayLocked) {
        changed = store(kFeatureGrayCopies, copies.gray);
        rule.MarkIf(changed && account.namesColor, kFeatureColorCopies);
    } else {
        rule.MarkIf(restore(kFeatureColorCopies) && account.namesColor, kFeatureGrayCopies);
    }
    if (!isColorLocked)
        changed |= store(kFeatureColorCopies, copies.color);
    else
        restore(kFeatureGrayCopies);
    if (changed && account.isTold) rule.manager.MarkReasons(account.reasons);

    WriteBlock(&settings, kFeatureCopies, copies.Total());
}
