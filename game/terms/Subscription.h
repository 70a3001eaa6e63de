#pragma once

/// What a player can subscribe to.
enum class Subscription { VipStatus = 0 };
