#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Task.h"

namespace VModules::UserConsent {

enum class EConsent { DENY = 0, ACCEPT = 1, CANCEL = 2 };

/// Base of the popups that ask for a consent.
class AUserConsentPopup : public Component {
public:
    EConsent consent = EConsent::CANCEL;

    Task<EConsent> WaitUntilClosed() const { return m_taskCompletion.task(); }
    /// Only the first answer counts.
    void Close(EConsent answer) {
        if (!isClosed()) m_taskCompletion.Complete(consent = answer);
    }

protected:
    bool isClosed() const { return m_taskCompletion.isDone(); }

private:
    TaskSource<EConsent> m_taskCompletion;
};

}  // namespace VModules::UserConsent

using VModules::UserConsent::AUserConsentPopup;
using VModules::UserConsent::EConsent;
