#pragma once

void RegisterShop();  // makes this folder's types known to files
