package main

import (
	"errors"
	"fmt"
	"os"
	"time"
)

// A quit takes up to 52 seconds, if the disk is slow.
const waitForProgram = time.Minute

// Replaces Kez with a downloaded version. Even if that fails, a complete Kez is started at the end.
func (in install) apply(o options) error {
	if err := os.MkdirAll(in.staged, 0o755); err != nil {
		return err
	}
	release := lock(in.lockFile())
	if release == nil {
		return errors.New("another update is going on")
	}
	defer release()
	// This file makes a Kez that starts during the update quit. If the disk is too full for it, update
	// anyway: the Kez that ended for the update must start again.
	if err := in.write("applying.pid", fmt.Sprint(os.Getpid())); err != nil {
		logf("nobody will know of this update: %v", err)
	}
	screen := showOverlay(o.overlay)
	defer screen.close()

	waitForEnd(o.waitPid, waitForProgram)
	failed := in.replace(o.pack, screen)
	if failed != nil {
		screen.showError()
	}
	os.Remove(in.file("applying.pid"))
	isRequested := os.Remove(in.file("relaunch")) == nil
	if o.noStart && !isRequested {
		return failed
	}
	pid, err := in.start(nil, "VELOPACK_RESTART")
	if err != nil {
		return err
	}
	release()
	screen.waitForWindowOf(pid)
	return failed
}

func (in install) replace(pack string, screen *overlay) error {
	if err := in.settle(); err != nil {
		return err
	}
	version, _, err := in.stageSigned(pack, screen.progress)
	if err != nil {
		return err
	}
	return in.swap(version)
}
