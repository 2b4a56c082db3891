// What a key or a button did was done: a loaded game presses none again.
[assembly: ActsOnce("input")]
