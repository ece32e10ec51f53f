#pragma once

#include "QorCore/Components/QorBehaviour.h"

namespace QorCore {

/// A component of which one per class may ever wake in a run, even when the first one is gone: each later one destroys
/// itself at once. An override of OnWake that calls this one asks IsAlive before it goes on.
class QorSingletonBehavior : public QorBehaviour {
    DESCRIBED_CLASS(QorSingletonBehavior, QorBehaviour);

protected:
    void OnWake() override;
};

} // namespace QorCore
