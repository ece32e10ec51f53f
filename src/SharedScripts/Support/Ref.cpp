#include "Support/Ref.h"

namespace Support {

void RefOwner::Release(RefBlock* block)
{
    // Nobody else can count up from the last reference, so it need not be taken back with a locked step.
    if (block->Count.load(std::memory_order_acquire) == 1 || block->Count.fetch_sub(1, std::memory_order_acq_rel) == 1)
        block->Destroy(block);
}

} // namespace Support
