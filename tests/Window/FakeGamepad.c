// Shows one gamepad to a program that reads them from /dev/input: whatever is written to the pipe $FAKE_INPUT/event0, in the kernel's own form.
#define _GNU_SOURCE
#include <dirent.h>
#include <dlfcn.h>
#include <errno.h>
#include <fcntl.h>
#include <linux/input.h>
#include <stdarg.h>
#include <stdio.h>
#include <stdlib.h>
#include <string.h>
#include <sys/ioctl.h>
#include <unistd.h>

#define REAL(name) ((typeof(&name))dlsym(RTLD_NEXT, #name))
#define INPUT "/dev/input"
#define COUNT(list) (sizeof(list) / sizeof(*list))

static const int keys[] = { BTN_A, BTN_B, BTN_X, BTN_Y, BTN_TL, BTN_TR, BTN_SELECT, BTN_START, BTN_MODE, BTN_THUMBL, BTN_THUMBR };
static const int axes[] = { ABS_X, ABS_Y, ABS_Z, ABS_RX, ABS_RY, ABS_RZ, ABS_HAT0X, ABS_HAT0Y };

static int pad = -1;
static int values[ABS_CNT];

static const char *redirect(const char *path, char *buffer, size_t size)
{
    if (strncmp(path, INPUT, strlen(INPUT))) return path;
    snprintf(buffer, size, "%s%s", getenv("FAKE_INPUT"), path + strlen(INPUT));
    return buffer;
}

DIR *opendir(const char *path)
{
    char buffer[4096];
    return REAL(opendir)(redirect(path, buffer, sizeof buffer));
}

int open(const char *path, int flags, ...)
{
    va_list rest;
    va_start(rest, flags);
    int mode = flags & (O_CREAT | O_TMPFILE) ? va_arg(rest, int) : 0;
    va_end(rest);
    char buffer[4096];
    const char *where = redirect(path, buffer, sizeof buffer);
    int file = REAL(open)(where, flags, mode);
    if (where != path) pad = file;
    return file;
}

// Whoever heard that an axis moved asks where it stands.
ssize_t read(int file, void *data, size_t size)
{
    ssize_t count = REAL(read)(file, data, size);
    if (file == pad)
        for (struct input_event *e = data; (char *)(e + 1) <= (char *)data + count; e++)
            if (e->type == EV_ABS && e->code < ABS_CNT) values[e->code] = e->value;
    return count;
}

static void set(unsigned char *bits, size_t size, int bit)
{
    if ((size_t)bit / 8 < size) bits[bit / 8] |= 1 << bit % 8;
}

int ioctl(int file, unsigned long request, ...)
{
    va_list rest;
    va_start(rest, request);
    void *data = va_arg(rest, void *);
    va_end(rest);
    if (file != pad || _IOC_TYPE(request) != 'E') return REAL(ioctl)(file, request, data);

    size_t size = _IOC_SIZE(request);
    int number = _IOC_NR(request), kind = number - _IOC_NR(EVIOCGBIT(0, 0)), axis = number - _IOC_NR(EVIOCGABS(0));
    if (request == EVIOCGID)
    {
        // The commonest kind, whose buttons every library knows.
        *(struct input_id *)data = (struct input_id){ BUS_USB, 0x045e, 0x028e, 0x0114 };
        return 0;
    }
    if (number == _IOC_NR(EVIOCGNAME(0))) return snprintf(data, size, "Test gamepad") + 1;
    if (kind >= 0 && kind < EV_CNT)
    {
        memset(data, 0, size);
        if (kind == 0) { set(data, size, EV_SYN); set(data, size, EV_KEY); set(data, size, EV_ABS); }
        for (size_t i = 0; kind == EV_KEY && i < COUNT(keys); i++) set(data, size, keys[i]);
        for (size_t i = 0; kind == EV_ABS && i < COUNT(axes); i++) set(data, size, axes[i]);
        return (int)size;
    }
    if (axis >= 0 && axis < ABS_CNT)
    {
        int isTrigger = axis == ABS_Z || axis == ABS_RZ, isHat = axis >= ABS_HAT0X, end = isTrigger ? 255 : isHat ? 1 : 32767;
        *(struct input_absinfo *)data = (struct input_absinfo){ .minimum = isTrigger ? 0 : -end, .maximum = end, .value = values[axis] };
        return 0;
    }
    errno = EINVAL;
    return -1;
}
