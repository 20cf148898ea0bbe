//go:build !windows

package main

import (
	"archive/zip"
	"bytes"
	"crypto/ed25519"
	"crypto/sha512"
	"encoding/base64"
	"encoding/json"
	"fmt"
	"io"
	"math/rand"
	"os"
	"os/exec"
	"path/filepath"
	"strings"
	"testing"
	"time"
)

// Prints its version, and whether all files beside it have the same one.
const script = `#!/bin/sh
cd "$(dirname "$0")"
[ "$1" = --veloapp-uninstall ] && exit
[ "$1" = --quit ] && echo quit >> "$KEZ_STARTS" && exit "${KEZ_QUITS:-0}"
[ "$(cat part-* resources/* | sort -u)" = %[1]s ] && [ "$(ls part-* | wc -l)" = %[2]d ] && echo "%[1]s" >> "$KEZ_STARTS" || echo broken >> "$KEZ_STARTS"
`
const parts = 40

// The tests run this test program itself as the tool.
func TestMain(m *testing.M) {
	publicKey = os.Getenv("KEZ_TEST_KEY")
	if publicKey != "" {
		main()
		os.Exit(0)
	}
	os.Exit(m.Run())
}

type computer struct {
	*testing.T
	root   string
	key    ed25519.PrivateKey
	public string
}

// Prepares a computer with Kez 1.4.0.
func setUp(t *testing.T) computer {
	public, key, _ := ed25519.GenerateKey(nil)
	c := computer{t, filepath.Join(t.TempDir(), "Kez"), key, base64.RawURLEncoding.EncodeToString(public)}
	setup := filepath.Join(t.TempDir(), "setup.exe")
	self, _ := os.ReadFile(os.Args[0])
	c.write(setup, append(self, content("1.4.0")...))
	c.run(setup, "--silent", "--root", c.root)
	c.starts("1.4.0")
	return c
}

func (c computer) write(path string, data []byte) {
	c.Helper()
	if err := os.WriteFile(path, data, 0o755); err != nil {
		c.Fatal(err)
	}
}

// Makes a package like the build.
func content(version string) []byte {
	var data bytes.Buffer
	archive := zip.NewWriter(&data)
	add := func(name, text string) {
		file, _ := archive.CreateHeader(&zip.FileHeader{Name: name, Method: zip.Store})
		file.Write([]byte(text))
	}
	manifest := "<package><metadata><version>" + version + "</version></metadata></package>"
	add("Kez.nuspec", manifest)
	add(programFolder+"sq.version", manifest)
	add(programFolder+"Kez.exe", fmt.Sprintf(script, version, parts))
	add(programFolder+"resources/app", version+"\n")
	for i := 0; i < parts; i++ {
		add(fmt.Sprintf("%spart-%d", programFolder, i), version+"\n")
	}
	tool, _ := os.ReadFile(os.Args[0])
	add(programFolder+"Squirrel.exe", string(tool))
	archive.Close()
	return data.Bytes()
}

func (c computer) download(version string) (pack string) {
	c.Helper()
	return c.downloadAs(version, version)
}

func (c computer) downloadAs(version, signed string) (pack string) {
	c.Helper()
	pack = filepath.Join(c.root, "packages", "Kez-"+version+"-full.nupkg")
	data := content(version)
	sum := sha512.Sum512(data)
	statement, _ := json.Marshal(map[string]string{"version": signed, "sha512": fmt.Sprintf("%x", sum)})
	signature := base64.StdEncoding.EncodeToString(ed25519.Sign(c.key, statement))
	c.write(pack, data)
	c.write(pack+".sig", []byte(signature+"\n"+string(statement)))
	return pack
}

// A running tool, and a pipe that closes when its last child process ends.
type work struct {
	*exec.Cmd
	rest *os.File
}

func (c computer) start(tool string, args ...string) work {
	c.Helper()
	rest, held, err := os.Pipe()
	if err != nil {
		c.Fatal(err)
	}
	defer held.Close()
	command := exec.Command(tool, args...)
	command.Env = append(os.Environ(), "KEZ_TEST_KEY="+c.public, "KEZ_STARTS="+c.root+".starts")
	command.Stderr = os.Stderr
	command.ExtraFiles = []*os.File{held}
	if err := command.Start(); err != nil {
		c.Fatal(err)
	}
	return work{command, rest}
}

// Waits for the tool, and then for Kez, which ends after printing its version.
func (w work) end() error {
	err := w.Wait()
	io.Copy(io.Discard, w.rest)
	w.rest.Close()
	return err
}

func (c computer) run(tool string, args ...string) bool {
	c.Helper()
	err := c.start(tool, args...).end()
	if err != nil {
		c.Logf("%s %v: %v", filepath.Base(tool), args, err)
	}
	return err == nil
}

func (c computer) tool() string { return filepath.Join(c.root, "Update.exe") }

// Opens Kez through its shortcut, and returns what started.
func (c computer) launch() string {
	c.Helper()
	os.Remove(c.root + ".starts")
	c.run(filepath.Join(c.root, program))
	return c.started()
}

func (c computer) started() string {
	text, _ := os.ReadFile(c.root + ".starts")
	return strings.TrimSpace(string(text))
}

func (c computer) starts(version string) {
	c.Helper()
	if got := c.launch(); got != version {
		log, _ := os.ReadFile(filepath.Join(c.root, "update.log"))
		c.Fatalf("%s starts, not %s\n%s", got, version, log)
	}
}

func TestUpdate(t *testing.T) {
	c := setUp(t)
	pack := c.download("1.5.0")
	if !c.run(c.tool(), "stage", "--package", pack, "--silent", "--root", c.root) {
		t.Fatal("not staged")
	}
	if result, _ := os.ReadFile(filepath.Join(c.root, "packages", "KezStaged", "last-result.txt")); !strings.HasPrefix(string(result), "ok 1.5.0") {
		t.Fatalf("result: %s", result)
	}
	c.starts("1.4.0")
	// A waiting file was damaged on the disk.
	c.write(filepath.Join(installAt(c.root, "").version("1.5.0"), "part-7"), []byte("1.5.1\n"))
	os.Remove(c.root + ".starts")
	c.run(c.tool(), "apply", "--package", pack, "--silent", "--root", c.root, "--noHooks")
	if got := c.started(); got != "1.5.0" {
		t.Fatalf("%s came up", got)
	}
	left, _ := filepath.Glob(filepath.Join(c.root, "packages", "*.nupkg*"))
	staged, _ := filepath.Glob(filepath.Join(c.root, "packages", "KezStaged", "[vp]*"))
	if len(left)+len(staged) > 0 {
		t.Errorf("left over: %v %v", left, staged)
	}
	if !c.run(c.tool(), "uninstall") || exists(filepath.Join(c.root, "current")) {
		t.Error("not uninstalled")
	}
}

// Runs the setup program while Kez is open.
func TestSetupOverRunning(t *testing.T) {
	c := setUp(t)
	setup := filepath.Join(t.TempDir(), "setup.exe")
	self, _ := os.ReadFile(os.Args[0])
	c.write(setup, append(self, content("1.5.0")...))
	t.Setenv("KEZ_QUITS", "1")
	if c.run(setup, "--silent", "--root", c.root) {
		t.Error("installed over a Kez that doesn't quit")
	}
	c.starts("1.4.0")
	t.Setenv("KEZ_QUITS", "0")
	c.run(setup, "--silent", "--root", c.root)
	if got := c.started(); got != "1.4.0\nquit" {
		t.Errorf("not asked to quit: %q", got)
	}
	c.starts("1.5.0")
}

func TestRefusals(t *testing.T) {
	c := setUp(t)
	stranger := c
	_, stranger.key, _ = ed25519.GenerateKey(nil)
	for name, make := range map[string]func() string{
		"a changed byte": func() string {
			pack := c.download("1.5.0")
			data, _ := os.ReadFile(pack)
			data[len(data)/2]++
			c.write(pack, data)
			return pack
		},
		"the key of a stranger": func() string { return stranger.download("1.5.0") },
		"an older version":      func() string { return c.download("1.4.0-beta.2") },
		"no signature": func() string {
			pack := c.download("1.5.0")
			os.Remove(pack + ".sig")
			return pack
		},
		"an older one that poses": func() string { return c.downloadAs("1.4.0", "1.5.0") },
	} {
		t.Run(name, func(t *testing.T) {
			pack := make()
			if c.run(c.tool(), "stage", "--package", pack, "--root", c.root) {
				t.Error("staged")
			}
			os.Remove(c.root + ".starts")
			if c.run(c.tool(), "apply", "--package", pack, "--root", c.root) {
				t.Error("applied")
			}
			if got := c.started(); got != "1.4.0" {
				t.Errorf("%s came up", got)
			}
		})
	}
}

func TestWithoutNote(t *testing.T) {
	c := setUp(t)
	os.Mkdir(installAt(c.root, "").file("applying.pid.new"), 0o755)
	os.Remove(c.root + ".starts")
	c.run(c.tool(), "apply", "--package", c.download("1.5.0"), "--root", c.root)
	if got := c.started(); got != "1.5.0" {
		t.Errorf("%s came up", got)
	}
}

// A user who opens Kez during the update gets the new version, and only once.
func TestLaunchMeanwhile(t *testing.T) {
	c := setUp(t)
	for i := 1; i <= 5; i++ {
		version := fmt.Sprintf("1.5.%d", i)
		pack := c.download(version)
		os.Remove(c.root + ".starts")
		update := c.start(c.tool(), "apply", "--package", pack, "--root", c.root, "--norestart")
		in := installAt(c.root, "")
		for !exists(in.file("applying.pid")) && in.installed() != version {
			time.Sleep(time.Millisecond)
		}
		c.run(filepath.Join(c.root, program))
		if err := update.end(); err != nil {
			t.Error(err)
		}
		log, _ := os.ReadFile(filepath.Join(c.root, "update.log"))
		if times := strings.Count(string(log), "started Kez.exe "+version); times != 1 {
			t.Errorf("%s started %d times\n%s", version, times, log)
		}
	}
}

// After a power failure at any moment, the shortcut starts a complete Kez.
func TestKilledAtAnyMoment(t *testing.T) {
	c := setUp(t)
	apply := func(version string, isStaged bool) work {
		pack := c.download(version)
		if isStaged {
			c.run(c.tool(), "stage", "--package", pack, "--root", c.root)
		}
		return c.start(c.tool(), "apply", "--package", pack, "--root", c.root)
	}
	took := map[bool]time.Duration{}
	for i, isStaged := range []bool{false, true} {
		update := apply(fmt.Sprintf("1.4.%d", i+1), isStaged)
		began := time.Now()
		update.Process.Wait()
		took[isStaged] = time.Since(began)
		update.end()
	}
	before, came, amidst := c.launch(), map[bool]int{}, 0
	kills := 50
	if testing.Short() {
		kills = 12
	}
	for i := 3; i < 3+kills; i++ {
		version, isStaged := fmt.Sprintf("1.4.%d", i), i%3 > 0
		update := apply(version, isStaged)
		time.Sleep(time.Duration(rand.Int63n(int64(took[isStaged]))))
		update.Process.Kill()
		update.end()
		if exists(installAt(c.root, "").file(swapNote)) {
			amidst++
		}
		got := c.launch()
		if got != before && got != version {
			t.Fatalf("%s starts after %s was cut off, %s before it", got, version, before)
		}
		came[got == version]++
		before = got
	}
	t.Logf("the old version started %d times, the new one %d times; %d swaps were cut off", came[false], came[true], amidst)
}

func TestOrderOfVersions(t *testing.T) {
	order := strings.Fields("1.2.0-beta.3 1.2.0-beta.10 1.2.0-beta.x 1.2.0 1.2.1 1.10.0 2.0.0-1 2.0.0")
	for i := range order {
		for j := range order {
			if isOlder(order[i], order[j]) != (i < j) {
				t.Errorf("%s and %s", order[i], order[j])
			}
		}
	}
}
