#include "Support/Ref.h"

namespace Support {

void RefOwner::Release(RefBlock* block)
{
    // No other thread can copy the last reference, so it needs no atomic decrement.
    if (block->Count.load(std::memory_order_acquire) == 1 || block->Count.fetch_sub(1, std::memory_order_acq_rel) == 1)
        block->Destroy(block);
}

} // namespace Support
