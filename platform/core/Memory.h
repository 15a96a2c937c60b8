#pragma once

namespace platform {

/// From now on, what is as large as a picture goes back to the system when it is freed. Left to itself, the
/// heap would keep it as a hole.
void keepHeapSmall();

/// Gives the heap's holes back to the system, on a worker. Worth it after much was freed.
void giveBackMemory();

} // namespace platform
