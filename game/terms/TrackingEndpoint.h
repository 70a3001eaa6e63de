#pragma once

/// Who gets an event: the product analytics, the attribution service or the second analytics.
enum class ETrackingEndpoint { AMPLITUDE = 0, ADJUST = 1, FIREBASE = 2 };
