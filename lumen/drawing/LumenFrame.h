#pragma once

#include <stdbool.h>
#include <stdint.h>

#ifdef __cplusplus
extern "C" {
#endif

/* The screen's pixels, which native libraries paint in a render event: 0xAARRGGBB, the top row first. */
typedef struct LumenFrame {
  uint32_t* pixels; /* they still hold what was painted last time */
  int32_t width;
  int32_t height;
  int32_t pitch; /* bytes from one row to the next */
} LumenFrame;

/* The program exports it. False outside a render event. */
bool lumenFrame(LumenFrame* frame);

#ifdef __cplusplus
}
#endif
